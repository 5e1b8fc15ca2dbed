import { expect, vi } from 'vitest';
import type { VxScrollpicker } from './vx-scrollpicker';

/** Waits until the drums of a scroll picker stand at its values, so that a scroll begins from rest. */
export async function drumsRest(picker: VxScrollpicker): Promise<void> {
  await vi.waitFor(() => {
    const shown = [...picker.renderRoot.querySelectorAll('.scroll-container')].map((drum) => {
      const row = drum.scrollTop / drum.firstElementChild!.getBoundingClientRect().height;
      return drum.querySelectorAll('[data-value]')[Math.round(row)]?.textContent?.trim();
    });
    expect(shown).toEqual(picker.values.map(String));
  }, 4000);
}
