import { inject, Injectable } from '@angular/core';
import type { AbstractControl, ValidationErrors } from '@angular/forms';
import { Device } from './device';
import { LoadingSpinner } from './loading-spinner';
import { OrganizationMemberships } from '../stored/organization-memberships';
import { Overlays } from './overlays';
import { ScreenMode } from './screen-mode';
import { SharedSignals } from './shared-signals';

/** An element of the page, by whose id its overlay is known. */
type Overlay = { readonly id: string } | null | undefined;

const navigationDrawer = 'drawer-left-mobile-1';

/** The streams that screens share, and one door to the small services that nearly every screen needs. */
@Injectable({ providedIn: 'root' })
export class CommonService extends SharedSignals {
  readonly screen = inject(ScreenMode);
  innerWidth: number | null = null;

  private readonly spinner = inject(LoadingSpinner);
  private readonly overlays = inject(Overlays);
  private readonly memberships = inject(OrganizationMemberships);
  private readonly device = inject(Device);

  constructor() {
    super();
    this.screenWidth$.subscribe((width) => {
      this.innerWidth = width;
      this.setScreenSize();
    });
  }

  setScreenSize(): void {
    this.screen.setWidth(this.innerWidth ?? 0);
  }

  showLoadingSpinner(label?: string): void {
    this.spinner.show(label);
  }

  hideLoadingSpinner(): void {
    this.spinner.hide();
  }

  showDrawer(id = navigationDrawer): void {
    this.overlays.open(id);
  }

  hideDrawer(id = navigationDrawer): void {
    this.overlays.close(id);
  }

  showModal(element: Overlay): void {
    if (element) this.overlays.open(element.id);
  }

  hideModal(element: Overlay): void {
    if (element) this.overlays.close(element.id);
  }

  readonly getLoggedInUserDetails = () => this.memberships.getLoggedInUserDetails();
  readonly getVendorUserDetails = () => this.memberships.getVendorUserDetails();

  setVendorFilters(filter: unknown, vendorId: string): void {
    this.memberships.setVendorFilters(filter, vendorId);
  }

  getVendorFilters<T>(): T | undefined {
    return this.memberships.getVendorFilters<T>();
  }

  copyToClipboard(text: string): Promise<void> {
    return this.device.copyToClipboard(text);
  }

  isNativeMobileApp(): boolean {
    return this.device.isNativeMobileApp();
  }

  isMobileApp(): boolean {
    return this.device.isMobileApp();
  }

  /** A contact number may hold one blank. */
  contactNumbervalidator(control: AbstractControl<unknown>): ValidationErrors | null {
    const blanks = String(control.value ?? '').split(' ').length - 1;
    return blanks > 1 ? { onlyOneSpace: true } : null;
  }
}
