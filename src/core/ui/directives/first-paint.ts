import { afterNextRender, DestroyRef, inject, type Signal, signal } from '@angular/core';
import { nextTurn } from './next-turn';

/**
 * Turns true once the browser has shown what the component drew first. Whatever a slow phone can draw later waits for
 * it.
 */
export function injectFirstPaint(): Signal<boolean> {
  const isPainted = signal(false);
  const destroyRef = inject(DestroyRef);
  afterNextRender(() => requestAnimationFrame(() => nextTurn(destroyRef, () => isPainted.set(true))));
  return isPainted.asReadonly();
}
