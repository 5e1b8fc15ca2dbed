import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { environment } from '../core/environment';
import type { PushMessagePayload } from '../core/records/notifications';
import { FirebasePushClient } from './firebase-push-client';
import { LocalPushClient } from './local-push-client';

export interface PushMessage {
  data: PushMessagePayload;
}

/** The browser's connection to the push provider. If none is configured, the backend itself sends the messages. */
@Injectable({
  providedIn: 'root',
  useFactory: () => (environment.firebase ? new FirebasePushClient(environment.firebase) : new LocalPushClient()),
})
export abstract class PushClient {
  /** Messages that arrive without the background worker. */
  abstract readonly messages$: Observable<PushMessage>;
  /** Whether the user wants messages: "default" until asked, undefined in a browser that has none. */
  abstract permission(): NotificationPermission | undefined;
  /** Has the browser ask the user, if it has not yet. Browsers do that only within a click. */
  abstract requestPermission(): Promise<NotificationPermission>;
  /** Returns the browser's token, or registers for a new one. */
  abstract getToken(worker: ServiceWorkerRegistration | undefined): Promise<string>;
  abstract deleteToken(worker: ServiceWorkerRegistration | undefined): Promise<void>;
}
