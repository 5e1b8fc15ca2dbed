import { DOCUMENT, inject, Injectable } from '@angular/core';
import { AppConstants } from '../../records/app-constants';

/** What the phone app's container adds to the page before our scripts run. */
interface Container {
  Capacitor?: { isNativePlatform(): boolean; getPlatform(): string };
}

/** Inside the packaged phone app. */
export function isPhoneApp(): boolean {
  return (globalThis as Container).Capacitor?.isNativePlatform() ?? false;
}

/** What the application runs on, and its clipboard. */
@Injectable({ providedIn: 'root' })
export class Device {
  private readonly document = inject(DOCUMENT);
  private readonly container = (globalThis as Container).Capacitor;

  /** Inside the packaged phone app. */
  isNativeMobileApp(): boolean {
    return isPhoneApp();
  }

  /** Inside the packaged phone app of this system. */
  isNativeMobileAppOn(system: 'android' | 'ios'): boolean {
    return this.isNativeMobileApp() && this.container?.getPlatform() === system;
  }

  /** On a phone or tablet, in the packaged app or in a browser. */
  isMobileApp(): boolean {
    const { userAgent, maxTouchPoints } = navigator;
    // Some tablets report themselves as desktops of the same maker, but those desktops have no touch screen.
    const isTablet = userAgent.includes('Macintosh') && maxTouchPoints > 1;
    return this.isNativeMobileApp() || isTablet || AppConstants.IsMobileRegex.test(userAgent);
  }

  /** Rejects if the text could not be copied. */
  async copyToClipboard(text: string): Promise<void> {
    // Browsers offer the clipboard only on pages from https or from this machine.
    const clipboard = navigator.clipboard as Clipboard | undefined;
    if (clipboard) return clipboard.writeText(text);

    const before = this.document.activeElement as HTMLElement | null;
    const field = this.document.createElement('input');
    field.value = text;
    field.style.cssText = 'position: absolute; left: -999px';
    this.document.body.append(field);
    try {
      field.select();
      if (!this.document.execCommand('copy')) throw new Error('The browser refused to copy.');
    } finally {
      field.remove();
      before?.focus();
    }
  }
}
