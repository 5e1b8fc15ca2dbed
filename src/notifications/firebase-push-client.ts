import { EMPTY } from 'rxjs';
import type { environment } from '../core/environment';
import type { PushClient } from './push-client';

type FirebaseSettings = NonNullable<typeof environment.firebase>;

const installations = 'https://firebaseinstallations.googleapis.com/v1/projects';
const registrations = 'https://fcmregistrations.googleapis.com/v1/projects';

/**
 * Registers the browser with Firebase Cloud Messaging. The messages reach the background worker by the browser's own push
 * service, so that no script of the provider is needed.
 */
export class FirebasePushClient implements PushClient {
  readonly messages$ = EMPTY;

  constructor(private readonly settings: FirebaseSettings) {}

  permission(): NotificationPermission | undefined {
    // On iPhones, pages have notifications only after they were added to the home screen.
    return typeof Notification === 'undefined' ? undefined : Notification.permission;
  }

  async getToken(worker: ServiceWorkerRegistration | undefined): Promise<string> {
    if (!worker) throw new Error('Push messages need the background worker.');
    if ((await Notification.requestPermission()) !== 'granted') throw new Error('The user wants no notifications.');
    const { projectId, appId, vapidKey } = this.settings;
    // The former person may not have signed out. With the old subscription, this browser would go on to receive the
    // messages of both.
    await this.deleteToken(worker);
    const subscription = await worker.pushManager.subscribe({ userVisibleOnly: true, applicationServerKey: vapidKey });
    // Registers this browser with the provider under an id that we choose, and receives the permission for further
    // calls.
    const browser = { fid: randomId(), authVersion: 'FIS_v2', appId, sdkVersion: 'w:0.0.0' };
    const { authToken } = await this.post<{ authToken: { token: string } }>(
      `${installations}/${projectId}/installations`,
      browser,
    );
    const { endpoint, keys } = subscription.toJSON();
    const { token } = await this.post<{ token: string }>(
      `${registrations}/${projectId}/registrations`,
      { web: { endpoint, ...keys, applicationPubKey: vapidKey } },
      { 'x-goog-firebase-installations-auth': `FIS ${authToken.token}` },
    );
    return token;
  }

  /** Ending the browser's subscription is enough: the provider removes tokens that reach nobody. */
  async deleteToken(worker: ServiceWorkerRegistration | undefined): Promise<void> {
    await (await worker?.pushManager.getSubscription())?.unsubscribe();
  }

  private async post<T>(address: string, body: object, headers?: Record<string, string>): Promise<T> {
    const answer = await fetch(address, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', 'x-goog-api-key': this.settings.apiKey, ...headers },
      body: JSON.stringify(body),
    });
    if (!answer.ok) throw new Error(`The push provider has answered ${answer.status}.`);
    return (await answer.json()) as T;
  }
}

/** 22 characters of base64url, of which the first four bits are 0111. */
function randomId(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(17));
  bytes[0] = 0b0111_0000 | (bytes[0]! & 0b1111);
  const text = btoa(String.fromCharCode(...bytes));
  return text.replaceAll('+', '-').replaceAll('/', '_').slice(0, 22);
}
