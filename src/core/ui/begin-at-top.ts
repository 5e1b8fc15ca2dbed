import { afterRenderEffect } from '@angular/core';
import type { PageState } from '../state/frame/page-state';

/**
 * Shows a newly loaded list from its first entry on, however far the last one was scrolled. Call it in a component's
 * constructor.
 */
export function beginAtTop(state: () => PageState, first: () => Element | null | undefined): void {
  afterRenderEffect(() => {
    if (state() === 'ready') first()?.scrollIntoView({ block: 'nearest' });
  });
}
