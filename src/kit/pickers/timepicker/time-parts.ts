import { property } from 'lit/decorators.js';
import { dispatchCustomEvent } from '../../foundation/events';
import { KitElement } from '../../foundation/kit-element';
import { KeyCodes, keyMatches } from '../../foundation/keys';
import { type ClockFormat, isComplete, stepTime, systemTime, type Time, type TimePart } from './time-rules';

/** Which part an element stands for: its "data-id" is "h" or, on text boxes, "h-ip". */
export function partOf(source: Element): TimePart {
  return (source.getAttribute('data-id') ?? 'h').replace('-ip', '') as TimePart;
}

/**
 * The parts of a time and how they are stepped: what the time field has in common with the boxes and the panel within
 * it. Those two tell of their changes by "time-value-changed"; the field alone keeps the time.
 */
export abstract class TimeParts extends KitElement {
  /** Two digits each, or nothing. */
  @property({ reflect: true }) h = '';
  @property({ reflect: true }) m = '';
  @property({ reflect: true }) s = '';
  @property({ reflect: true, attribute: 'am-pm' }) amPm = '';
  /** Without seconds. */
  @property({ type: Boolean, reflect: true }) mini = false;
  /** By how much minutes and seconds are stepped. */
  @property({ reflect: true }) step: string | number = 1;
  @property({ reflect: true, attribute: 'clock-format' }) clockFormat: ClockFormat = '12-hour';

  get time(): Time {
    const { h, m, s, amPm } = this;
    return { h: String(h ?? ''), m: String(m ?? ''), s: String(s ?? ''), amPm: String(amPm ?? '') };
  }

  set time(time: Time) {
    Object.assign(this, time);
  }

  incrementTime(source: Element): void {
    this.stepPart(source, 1);
  }

  decrementTime(source: Element): void {
    this.stepPart(source, -1);
  }

  /** Takes the time of the device. */
  updateWithSystemTime(): void {
    this.time = systemTime(this.clockFormat);
    this.announce();
  }

  protected incrementOrDecrementOnKeyDown(event: KeyboardEvent): void {
    const source = event.composedPath()[0] as Element;
    const isUp = keyMatches(event, KeyCodes.ARROW_UP) || event.key === 'Up';
    const isDown = keyMatches(event, KeyCodes.ARROW_DOWN) || event.key === 'Down';
    if (isUp || isDown) {
      event.preventDefault();
      this.stepPart(source, isUp ? 1 : -1);
    }
    this.announce();
  }

  protected announce(): void {
    dispatchCustomEvent(this, 'time-value-changed');
  }

  private stepPart(source: Element, direction: 1 | -1): void {
    if (!isComplete(this.time, this.mini)) {
      this.updateWithSystemTime();
      return;
    }
    this.time = stepTime(this.time, partOf(source), direction, Number(this.step) || 1, this.clockFormat);
    this.announce();
  }
}
