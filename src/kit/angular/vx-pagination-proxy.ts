import { Directive, input } from '@angular/core';
import '../frame/pagination/vx-pagination';
import type { VxPagination } from '../frame/pagination/vx-pagination';
import { count, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-pagination' })
export class VxPaginationProxy extends KitProxy<VxPagination> {
  readonly pages = input(undefined, { transform: count });
  readonly currentPage = input(undefined, { transform: count });
}
