import { Directive } from '@angular/core';
import '../pickers/breadcrumbs/vx-breadcrumbs';
import type { VxBreadcrumbs } from '../pickers/breadcrumbs/vx-breadcrumbs';
import { KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-breadcrumbs' })
export class VxBreadcrumbsProxy extends KitProxy<VxBreadcrumbs> {}
