import { computed } from '@angular/core';
import { Overlays } from './overlays';

it('tells templates which drawers and dialogs are open', () => {
  const overlays = new Overlays();
  const shown = computed(() => ['settings-modal', 'filter-drawer'].filter((id) => overlays.isOpen(id)));
  expect(shown()).toEqual([]);
  overlays.open('settings-modal');
  overlays.open('filter-drawer');
  expect(shown()).toEqual(['settings-modal', 'filter-drawer']);
  overlays.close('settings-modal');
  overlays.close('settings-modal');
  expect(shown()).toEqual(['filter-drawer']);
  overlays.openNavigation();
  expect(overlays.isOpen('drawer-left-mobile-1')).toBe(true);
  overlays.closeNavigation();
  expect(overlays.isOpen('drawer-left-mobile-1')).toBe(false);
});
