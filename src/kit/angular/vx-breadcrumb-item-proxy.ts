import { Directive, input } from '@angular/core';
import '../pickers/breadcrumbs/vx-breadcrumb-item';
import type { VxBreadcrumbItem } from '../pickers/breadcrumbs/vx-breadcrumb-item';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-breadcrumb-item' })
export class VxBreadcrumbItemProxy extends KitProxy<VxBreadcrumbItem> {
  readonly label = input<string>();
  readonly href = input<string>();
  readonly active = input(false, { transform: flag });
}
