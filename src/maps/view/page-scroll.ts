/**
 * Lets the wheel and a single finger scroll the page even over a map. Ctrl with the wheel still zooms the map, two fingers
 * move and zoom it, and one finger drags the marker.
 */
export function letPageScroll(map: HTMLElement): void {
  const options = { capture: true, passive: true };
  map.addEventListener('wheel', (event) => event.ctrlKey || event.metaKey || event.stopPropagation(), options);
  // Ends of touches pass, so that the map notices when one of two fingers is lifted.
  for (const name of ['touchstart', 'touchmove'] as const) {
    const stop = (event: TouchEvent) => {
      if (event.touches.length === 1 && event.target instanceof HTMLCanvasElement) event.stopPropagation();
    };
    map.addEventListener(name, stop, options);
  }
}
