import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { generalMessage } from '../clients/error-message';
import { UserService } from '../clients/user-service';
import type { VendorFeature } from '../records/users';
import { StoredState } from './stored-state';
import { VxuiNotificationService } from './vxui-notification-service';

/** Which features the working organization has. */
@Injectable({ providedIn: 'root' })
export class FeatureService {
  /** Unset until loaded. Whoever changes the working organization writes its features here. */
  featureFlags: readonly VendorFeature[] | undefined;

  private readonly users = inject(UserService);
  private readonly stored = inject(StoredState);
  private readonly notices = inject(VxuiNotificationService);
  /** The load that is under way: checks for the same organization share it. */
  private load: { vendorId: string | null; done: Promise<void> } | undefined;

  /** Loads the features unless they are known; they stay unset when that fails. */
  async setFeatureFlags(): Promise<void> {
    while (!this.featureFlags) {
      const vendorId = this.stored.tab.get('vendorId');
      if (!this.load || this.load.vendorId !== vendorId) this.load = { vendorId, done: this.read(vendorId) };
      await this.load.done;
      if (this.isWorking(vendorId)) return;
    }
  }

  /** Fails when the features are not to be had: not knowing is no "no". */
  async isFeatureEnabled(feature: VendorFeature): Promise<boolean> {
    await this.setFeatureFlags();
    if (!this.featureFlags) throw new Error('The features of the organization are not known.');
    return this.featureFlags.includes(feature);
  }

  private async read(vendorId: string | null): Promise<void> {
    try {
      const { data } = await firstValueFrom(this.users.getAllVendorOrganization());
      const [organization] = data ?? [];
      // Meanwhile another organization may have been chosen, or its features written.
      if (organization && this.isWorking(vendorId)) this.featureFlags ??= organization.features ?? [];
    } catch (error) {
      console.error(error);
      if (this.isWorking(vendorId)) {
        this.notices.showErrorNotification(generalMessage);
      }
    } finally {
      if (this.load?.vendorId === vendorId) this.load = undefined;
    }
  }

  private isWorking(vendorId: string | null): boolean {
    return this.stored.tab.get('vendorId') === vendorId;
  }
}
