import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { environment } from '../core/environment';
import type { PushMessagePayload } from '../core/records/notifications';
import { FirebasePushClient } from './firebase-push-client';
import { LocalPushClient } from './local-push-client';

export interface PushMessage {
  data: PushMessagePayload;
}

/** This browser's side of the push provider. The backend itself sends the messages as long as no provider is configured. */
@Injectable({
  providedIn: 'root',
  useFactory: () => (environment.firebase ? new FirebasePushClient(environment.firebase) : new LocalPushClient()),
})
export abstract class PushClient {
  /** Messages that reach the window without the background worker. */
  abstract readonly messages$: Observable<PushMessage>;
  /** The user has not been asked yet, which browsers allow after a click only. */
  abstract hasToAsk(): boolean;
  /** The browser's token; a new one when it has none. Fails when the user wants no notifications. */
  abstract getToken(worker: ServiceWorkerRegistration | undefined): Promise<string>;
  abstract deleteToken(worker: ServiceWorkerRegistration | undefined): Promise<void>;
}
