import { Injectable } from '@angular/core';
import { DeviceStore } from './device-store';
import { digest } from './digest';

/** The name under which they are stored. */
export const lastOrganizations = 'orvanta-organizations';

/**
 * The organization that each person has worked for last on this device. It outlives the sign-out, when everything else is
 * cleared: so people are known here by a digest only.
 */
@Injectable({ providedIn: 'root' })
export class LastOrganization {
  private readonly values = new DeviceStore(lastOrganizations);

  async of(person: string): Promise<string | null> {
    return this.values.get(await digest(person.toLowerCase()));
  }

  async keep(person: string, organizationId: string): Promise<void> {
    this.values.set(await digest(person.toLowerCase()), organizationId);
  }
}
