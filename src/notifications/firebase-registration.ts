import { initializeApp } from '@firebase/app';
import { getMessaging, getToken } from '@firebase/messaging';
import type { environment } from '../core/environment';

export type FirebaseSettings = NonNullable<typeof environment.firebase>;

/**
 * Registers the browser by the provider's own library, and returns its token. The library lies behind this one file, which
 * is loaded on use: imported one by one, its parts would be packed with what all pages share.
 */
export function registerAtProvider(
  { vapidKey, ...project }: FirebaseSettings,
  serviceWorkerRegistration: ServiceWorkerRegistration,
): Promise<string> {
  return getToken(getMessaging(initializeApp(project)), { vapidKey, serviceWorkerRegistration });
}
