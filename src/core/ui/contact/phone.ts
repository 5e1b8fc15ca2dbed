import { Component, DOCUMENT, Injector, afterNextRender, inject, input, signal } from '@angular/core';
import { kitElements } from '../../../kit/angular';
import { contactAddress } from '../../clients/address';
import { AppConstants } from '../../records/app-constants';
import { copyToClipboard, isNativeMobileApp } from '../../state/frame/device';

/** Calls a number on a phone; elsewhere a dialog shows it, ready to be copied. */
@Component({
  selector: 'app-phone',
  imports: [kitElements],
  templateUrl: './phone.html',
  styles: `
    .row {
      display: flex;
      align-items: center;
      gap: 0.5rem;
    }
  `,
})
export class PhoneComponent {
  private readonly document = inject(DOCUMENT);
  private readonly injector = inject(Injector);

  readonly phoneNumber = input<string | null>();
  protected readonly isOpen = signal(false);
  protected readonly isTooltipShown = signal(false);
  /** The usual text of the tooltip. */
  private copyText = 'Copy to clipboard';
  protected readonly tooltip = signal(this.copyText);

  openContact(): void {
    if (!AppConstants.IsMobileRegex.test(navigator.userAgent)) this.isOpen.set(true);
    // The owner may have just set the number. The input has it after the next rendering.
    else afterNextRender(() => this.call(), { injector: this.injector });
  }

  private call(): void {
    const number = this.phoneNumber();
    if (number) this.dial(contactAddress('tel', number));
    // The dialog says that there is none.
    else this.isOpen.set(true);
  }

  private dial(address: string): void {
    if (isNativeMobileApp()) {
      this.document.defaultView?.open(address, '_system');
      return;
    }
    const link = this.document.createElement('a');
    link.href = address;
    link.click();
  }

  protected async copyToClipboard(): Promise<void> {
    this.tooltip.set('Copying...');
    this.isTooltipShown.set(true);
    try {
      await copyToClipboard(this.phoneNumber() ?? '');
      this.tooltip.set('Copied!');
    } catch (error) {
      console.error('Copy to clipboard failed:', error);
      this.copyText = 'Failed to copy!';
      this.tooltip.set(this.copyText);
    }
    // Copying may have moved the focus away from the icon for a moment, which hides the tooltip: show it again.
    afterNextRender(() => this.isTooltipShown.set(true), { injector: this.injector });
  }

  protected resetCopyText(): void {
    this.tooltip.set(this.copyText);
  }
}
