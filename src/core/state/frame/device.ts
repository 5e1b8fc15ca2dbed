import { AppConstants } from '../../records/app-constants';

/** What the phone app's container adds to the page before our scripts run. */
interface Container {
  Capacitor?: { isNativePlatform(): boolean; getPlatform(): string };
}

/** Inside the packaged phone app. */
export function isNativeMobileApp(): boolean {
  return (globalThis as Container).Capacitor?.isNativePlatform() ?? false;
}

/** Inside the packaged phone app of this system. */
export function isNativeMobileAppOn(system: 'android' | 'ios'): boolean {
  return isNativeMobileApp() && (globalThis as Container).Capacitor?.getPlatform() === system;
}

/** On a phone or tablet, in the packaged app or in a browser. */
export function isMobileApp(): boolean {
  const { userAgent, maxTouchPoints } = navigator;
  // Some tablets report themselves as desktops of the same maker, but those desktops have no touch screen.
  const isTablet = userAgent.includes('Macintosh') && maxTouchPoints > 1;
  return isNativeMobileApp() || isTablet || AppConstants.IsMobileRegex.test(userAgent);
}

/** Rejects if the text could not be copied. */
export async function copyToClipboard(text: string): Promise<void> {
  // Browsers offer the clipboard only on pages from https or from this machine.
  const clipboard = navigator.clipboard as Clipboard | undefined;
  if (clipboard) return clipboard.writeText(text);

  const before = document.activeElement as HTMLElement | null;
  const field = document.createElement('input');
  field.value = text;
  field.style.cssText = 'position: absolute; left: -999px';
  document.body.append(field);
  try {
    field.select();
    if (!document.execCommand('copy')) throw new Error('The browser refused to copy.');
  } finally {
    field.remove();
    before?.focus();
  }
}
