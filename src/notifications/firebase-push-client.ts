import { EMPTY } from 'rxjs';
import type { FirebaseSettings } from './firebase-registration';
import type { PushClient } from './push-client';

/**
 * Registers the browser with Firebase Cloud Messaging. The messages reach the background worker by the browser's own push
 * service, so that the worker needs no script of the provider.
 */
export class FirebasePushClient implements PushClient {
  readonly messages$ = EMPTY;

  constructor(private readonly settings: FirebaseSettings) {}

  permission(): NotificationPermission | undefined {
    // On iPhones, pages have notifications only after they were added to the home screen.
    return typeof Notification === 'undefined' ? undefined : Notification.permission;
  }

  requestPermission(): Promise<NotificationPermission> {
    return Notification.requestPermission();
  }

  async getToken(worker: ServiceWorkerRegistration | undefined): Promise<string> {
    if (!worker) throw new Error('Push messages need the background worker.');
    // The former person may not have signed out. With the old subscription, this browser would go on to receive the
    // messages of both.
    await this.deleteToken(worker);
    const { registerAtProvider } = await import('./firebase-registration');
    return registerAtProvider(this.settings, worker);
  }

  /** Ending the browser's subscription is enough: the provider removes tokens that reach nobody. */
  async deleteToken(worker: ServiceWorkerRegistration | undefined): Promise<void> {
    await (await worker?.pushManager.getSubscription())?.unsubscribe();
  }
}
