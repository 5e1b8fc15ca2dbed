import { Directive, input } from '@angular/core';
import '../frame/user-identifier/vx-user-identifier';
import type { VxUserIdentifier } from '../frame/user-identifier/vx-user-identifier';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-user-identifier' })
export class VxUserIdentifierProxy extends KitProxy<VxUserIdentifier> {
  readonly image = input<string>();
  readonly initials = input<string>();
  readonly name = input<string>();
  readonly info = input<string>();
  readonly condensed = input(false, { transform: flag });
  readonly unauthenticated = input(false, { transform: flag });
}
