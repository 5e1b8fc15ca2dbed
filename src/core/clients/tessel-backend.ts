import { Injectable } from '@angular/core';
import { environment } from '../environment';
import { Backend } from './backend';

/** Sends calls to the remote scanning service. Each of them carries a token that is fetched for it alone. */
@Injectable({ providedIn: 'root' })
export class TesselBackend extends Backend {
  protected override readonly root = environment.tesselAPIBaseURL;
}
