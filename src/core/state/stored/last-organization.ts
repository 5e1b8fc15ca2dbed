import { Injectable } from '@angular/core';
import { DeviceStore } from './device-store';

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
    return this.values.get(await digest(person));
  }

  async keep(person: string, organizationId: string): Promise<void> {
    this.values.set(await digest(person), organizationId);
  }
}

async function digest(person: string): Promise<string> {
  const bytes = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(person.toLowerCase()));
  return Array.from(new Uint8Array(bytes), (byte) => byte.toString(16).padStart(2, '0')).join('');
}
