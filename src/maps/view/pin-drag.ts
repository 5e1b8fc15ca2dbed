export interface FingerDrag {
  /** Whether the pin comes along at once, without a long press. */
  isFree(): boolean;
  /** Called as a drag begins. The result moves the pin, by pixels from where it is now. */
  begin(): (x: number, y: number) => void;
  ended(): void;
}

/** How long a finger rests on the pin until it holds it, in milliseconds, and how far it may stray meanwhile, in pixels. */
const [rest, reach] = [500, 10];

/** Lets a finger drag the pin after a long press. Any other movement that begins there scrolls the page. */
export function dragByFinger(pin: HTMLElement, drag: FingerDrag): void {
  let start: Touch | undefined;
  let waiting: ReturnType<typeof setTimeout> | undefined;
  /** Undefined until the finger holds the pin. */
  let move: ((x: number, y: number) => void) | undefined;
  let isMoved = false;
  const hold = (): void => {
    move = drag.begin();
    isMoved = false;
    pin.classList.add('held');
  };
  const letGo = (): void => {
    clearTimeout(waiting);
    move = undefined;
    pin.classList.remove('held');
  };
  /** A second finger has joined, or the browser has taken the touch away. */
  const cancel = (): void => {
    move?.(0, 0);
    letGo();
  };

  const listen = (name: 'touchstart' | 'touchmove' | 'touchend' | 'touchcancel', on: (event: TouchEvent) => void) =>
    pin.addEventListener(name, on, { passive: false });
  listen('touchstart', (event) => {
    cancel();
    if (event.touches.length > 1) return;
    // The map control would drag the pin at once.
    event.stopPropagation();
    start = event.touches[0];
    if (drag.isFree()) hold();
    else waiting = setTimeout(hold, rest);
  });
  listen('touchmove', (event) => {
    const [touch] = event.touches;
    if (!start || !touch || event.touches.length > 1) return;
    event.stopPropagation();
    const [x, y] = [touch.clientX - start.clientX, touch.clientY - start.clientY];
    if (move) {
      event.preventDefault();
      isMoved = true;
      move(x, y);
    } else if (Math.hypot(x, y) > reach) {
      clearTimeout(waiting);
    }
  });
  listen('touchend', (event) => {
    const wasHeld = move !== undefined;
    letGo();
    if (!wasHeld) return;
    // No click follows, which would open the popup.
    event.preventDefault();
    if (isMoved) drag.ended();
  });
  listen('touchcancel', cancel);
  // Phones open a menu after a long press, and take the touch away with it.
  pin.addEventListener('contextmenu', (event) => event.preventDefault());
}
