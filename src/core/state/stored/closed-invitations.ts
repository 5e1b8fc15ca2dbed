import { Injectable } from '@angular/core';
import { DeviceStore } from './device-store';
import { digest } from './digest';

/** The name under which they are stored. */
export const closedInvitations = 'orvanta-invitations';

/**
 * What each person does not want to be asked again on this device, by a name for the question. It outlives the sign-out:
 * so people are known here by a digest only.
 */
@Injectable({ providedIn: 'root' })
export class ClosedInvitations {
  private readonly values = new DeviceStore(closedInvitations);

  async has(person: string, invitation: string): Promise<boolean> {
    return Boolean(this.values.get(await this.key(person, invitation)));
  }

  async add(person: string, invitation: string): Promise<void> {
    this.values.set(await this.key(person, invitation), true);
  }

  private async key(person: string, invitation: string): Promise<string> {
    return `${invitation}/${await digest(person.toLowerCase())}`;
  }
}
