import { Injectable } from '@angular/core';
import { environment } from '../core/environment';
import { Backend } from '../core/clients/backend';

/** Sends calls to the remote scanning service. Each of them carries a token that is fetched for it alone. */
@Injectable({ providedIn: 'root' })
export class TesselBackend extends Backend {
  protected override readonly root = environment.tesselAPIBaseURL;
  /** A booking that is sent again is a second one there, and costs money. */
  protected override readonly knowsRepeatedCalls = false;
}
