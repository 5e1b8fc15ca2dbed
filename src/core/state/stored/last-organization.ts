import { Injectable } from '@angular/core';
import { get, set } from 'idb-keyval';
import { deviceStore } from './device-store';

/**
 * The organization that each person has worked for last on this device. It outlives the sign-out, when everything else is
 * cleared: so people are known here by a digest only.
 */
@Injectable({ providedIn: 'root' })
export class LastOrganization {
  private readonly values = deviceStore('orvanta-organizations', 'last');

  async of(person: string): Promise<string | null> {
    return (await get<string>(await digest(person), this.values)) ?? null;
  }

  async keep(person: string, organizationId: string): Promise<void> {
    await set(await digest(person), organizationId, this.values);
  }
}

async function digest(person: string): Promise<string> {
  const bytes = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(person.toLowerCase()));
  return Array.from(new Uint8Array(bytes), (byte) => byte.toString(16).padStart(2, '0')).join('');
}
