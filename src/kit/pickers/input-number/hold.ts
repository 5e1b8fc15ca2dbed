import type { ReactiveController, ReactiveControllerHost } from 'lit';

/** Only a press that lasts longer than an ordinary one repeats its step. */
const patience = 400;
const period = 120;

/** Repeats a step while a button is held down by a pointer at rest. However the press ends, the repeat ends with it. */
export class HoldController implements ReactiveController {
  private timer = 0;
  readonly stop = (): void => {
    clearTimeout(this.timer);
    window.removeEventListener('blur', this.stop);
    window.removeEventListener('pointermove', this.handleMove);
  };
  // Only a moved mouse ends the repeat, because fingers are never quite still. Browsers also report a move when only
  // the page has moved; its distance is 0.
  private readonly handleMove = ({ pointerType, movementX, movementY }: PointerEvent): void => {
    if (pointerType === 'mouse' && (movementX || movementY)) this.stop();
  };

  constructor(host: ReactiveControllerHost) {
    host.addController(this);
  }

  /** Captures the pointer, so that the button hears of its release wherever that happens. */
  start(event: PointerEvent, step: () => void): void {
    const button = event.currentTarget as HTMLElement;
    this.stop();
    button.setPointerCapture(event.pointerId);
    button.addEventListener('lostpointercapture', this.stop, { once: true });
    window.addEventListener('blur', this.stop);
    window.addEventListener('pointermove', this.handleMove);
    const repeat = (): void => {
      this.timer = window.setTimeout(repeat, period);
      step();
    };
    this.timer = window.setTimeout(repeat, patience);
  }

  hostDisconnected(): void {
    this.stop();
  }
}
