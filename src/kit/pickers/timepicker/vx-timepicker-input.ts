import { css, html, nothing } from 'lit';
import { customElement, property, queryAll } from 'lit/decorators.js';
import { live } from 'lit/directives/live.js';
import { dispatchCustomEvent } from '../../foundation/events';
import { partOf, TimeParts } from './time-parts';
import {
  completeTime,
  correctMarker,
  correctTime,
  deviceClock,
  isMarker,
  likelyMarker,
  markerOfHour,
  padTwoDigits,
  readTime,
  runsIntoMinutes,
  type Time,
  type TimePart,
  typeHour,
  writeTime,
} from './time-rules';
import './vx-timepicker.tokens';

/**
 * The boxes of a time field, into which the time is typed.
 *
 * @fires time-value-changed - The parts have changed.
 * @fires time-refused - A text was not taken; the detail tells why, and is empty as soon as that is over.
 */
@customElement('vx-timepicker-input')
class VxTimepickerInput extends TimeParts {
  static override readonly styles = css`
    :host {
      display: flex;
      align-items: center;
      height: var(--vx-timepicker-input-field-height);
      color: var(--text-primary);
      font: var(--body-1);
    }
    input {
      box-sizing: content-box;
      width: 2ch;
      height: var(--vx-timepicker-placeholder-height);
      margin: 0;
      padding: 0;
      border: 0;
      outline: none;
      background: none;
      color: inherit;
      font: inherit;
    }
    #m-label:placeholder-shown {
      width: 3ch;
    }
    #ap-label {
      width: var(--vx-timepicker-amPm-label-width);
      height: var(--vx-timepicker-amPm-height);
    }
    input::placeholder {
      color: var(--text-disabled);
      opacity: 1;
    }
    span {
      width: var(--vx-timepicker-seperator-width);
      height: var(--vx-timepicker-seperator-height);
      color: var(--text-disabled);
      line-height: var(--vx-timepicker-seperator-height);
    }
    .colon-active {
      color: inherit;
    }
    /* Phones enlarge the page for smaller texts as soon as somebody types. */
    @media (pointer: coarse) {
      :host {
        font-size: max(1rem, var(--font-size-body-1));
      }
      #ap-label {
        width: max(1.75rem, var(--vx-timepicker-amPm-label-width));
      }
    }
  `;

  @queryAll('input') private readonly boxes!: NodeListOf<HTMLInputElement>;

  @property({ type: Boolean, reflect: true }) disabled?: boolean;
  @property({ type: Boolean }) mandatory = false;
  @property({ type: Boolean }) invalid = false;
  /** What the field says below its boxes. They repeat it, because they have the focus. */
  @property() message = '';

  /** What was typed into the boxes and is not yet part of the time. An empty text is a part that was emptied. */
  private readonly typed = new Map<TimePart, string>();
  /** Two digits that were typed as hours without a separator after them, and the time before. */
  private unseparated?: { readonly digits: string; readonly before: Time; readonly isFree: boolean };
  /** Two digits that were taken for an hour and its minutes, although another digit may follow: "93", but also "25". */
  private overrun = '';
  /** The hours were typed just now, and nothing after them: "5 pm" leaves no minutes of the old time. */
  private isHourAlone = false;
  /** The time whose marker was worked out from its hours, and so goes with them. */
  private workedOut?: string;
  /**
   * The marker of hours that were typed just now, for when their minutes follow: "0900" over "11:30 PM" is a new time.
   * Until then the old marker stays, because it is what the field shows.
   */
  private ownMarker?: string;
  /** A box was pressed, and nothing typed since. */
  private isPressed = false;
  /** What the marker was before the letter that was typed last, which may begin another word: "abc" is no AM. */
  private formerMarker?: string;

  constructor() {
    super();
    this.addEventListener('blur', this._updateTimeWhenInputFieldHasValue);
  }

  override focus(options?: FocusOptions): void {
    this.boxes[0]?.focus(options);
    this.boxes[0]?.select();
  }

  private get isMarkerWorkedOut(): boolean {
    return this.workedOut === writeTime(this.time, true, '12-hour');
  }

  private take(time: Time, isMarkerWorkedOut: boolean): void {
    this.time = time;
    this.workedOut = isMarkerWorkedOut ? writeTime(time, true, '12-hour') : undefined;
  }

  /** Tells the field why it did not take a text, or that the reason is gone. */
  private refuse(reason: string): void {
    dispatchCustomEvent(this, 'time-refused', reason, false, false);
  }

  /** Fills in what is missing once the focus has left all boxes. */
  private _updateTimeWhenInputFieldHasValue(): void {
    const time = this.time;
    const isEmptied = this.typed.size > 0;
    // Minutes alone are no time.
    if (this.typed.has('h')) this.typed.set('m', '').set('s', '');
    for (const part of this.typed.keys()) time[part === 'ap' ? 'amPm' : part] = '';
    this.typed.clear();
    this.requestUpdate();
    this.ownMarker = undefined;
    const hasDigits = Boolean(time.h || time.m || (time.s && !this.mini));
    if (!hasDigits && !time.amPm && !isEmptied) return;
    if (!hasDigits && isEmptied) this.take({ h: '', m: '', s: '', amPm: '' }, false);
    else this.take(completeTime(time, this.mini, this.clockFormat), !time.amPm || this.isMarkerWorkedOut);
    this.announce();
  }

  // On-screen keyboards report no keys, so corrections follow the text and not the keys.
  private _handleInputFieldChanged(event: InputEvent): void {
    const box = event.target as HTMLInputElement;
    const part = partOf(box);
    const typed = box.value;
    const digits = typed.replace(/\D/g, '');
    const isPressed = this.isPressed;
    this.isPressed = false;
    if (part === 'ap' && digits && isPressed) return this.startAnew(digits);
    if (part !== 'ap') this.refuse('');
    if (part === 'h') this.overrun = runsIntoMinutes(digits) ? digits : '';
    if (part === 'h') this.unseparated = { digits, before: this.time, isFree: this.isMarkerWorkedOut };
    if (digits) this.isHourAlone = part === 'h';
    this.typed.set(part, part === 'ap' ? typed.trim() : digits);
    if (part === 'ap') {
      if (digits && this.overrun) this.refuse(`There is no hour ${this.overrun}`);
      this.typeMarker(box);
    } else if (/[:.,\sh]/i.test(typed) || (this.clockFormat === '12-hour' && /[ap]/i.test(typed))) {
      this.endPart(box, typed);
    } else if (typed && !digits) {
      this.typed.delete(part);
      box.value = this.time[part];
      box.select();
    } else if (part === 'h' && this.overrun) {
      this.typed.set('h', digits.charAt(0));
      this.goOn(box);
      this.typed.set('m', digits.charAt(1));
    } else if (digits.length === 2) {
      if (part !== 'h' && Number(digits) > 59)
        this.refuse(`There is no ${part === 'm' ? 'minute' : 'second'} ${digits}`);
      this.goOn(box);
    }
    if (this.typed.get('m')) this.takeOwnMarker();
    this.requestUpdate();
    this.announce();
  }

  /**
   * Ends a part when a separator follows its digits, as in "2:30 pm". "a" and "p" lead to the box for AM and PM. After
   * a full box the separator is ignored, because the next box already has the focus.
   */
  private endPart(box: HTMLInputElement, typed: string): void {
    const part = partOf(box);
    const marker = this.clockFormat === '12-hour' && /[ap]/i.exec(typed)?.[0];
    const hasDigits = Boolean(this.typed.get(part));
    if (!hasDigits) this.typed.delete(part);
    const hours = this.unseparated?.digits ?? '';
    if (part === 'm' && hasDigits && !marker && runsIntoMinutes(hours)) this.refuse(`There is no hour ${hours}`);
    if (!marker) this.unseparated = undefined;
    if (marker) {
      this.store(part);
      if (this.isHourAlone && (part === 'h' || !hasDigits))
        this.take({ ...this.time, m: '00' }, this.isMarkerWorkedOut);
      this.boxes[this.boxes.length - 1]!.focus();
      this.typed.set('ap', marker);
      this.store('ap');
    } else if (hasDigits) {
      this.goOn(box);
    } else {
      // The old digits stay, but the next ones that are typed replace them.
      box.value = this.time[part as 'h' | 'm' | 's'];
      box.select();
    }
  }

  /** Digits in the box for AM and PM are a new time: in a narrow field, a finger easily hits that box. */
  private startAnew(digits: string): void {
    const hours = this.boxes[0]!;
    hours.focus();
    hours.value = digits;
    hours.dispatchEvent(new InputEvent('input'));
  }

  private typeMarker(box: HTMLInputElement): void {
    if (!this.typed.get('ap') || isMarker(box.value)) return this.store('ap');
    this.typed.delete('ap');
    if (this.formerMarker !== undefined) this.amPm = this.formerMarker;
    box.value = this.amPm;
    box.select();
  }

  /** The box is full after a single letter. Whatever does not go on with "m" replaces the marker. */
  private goOnWithMarker({ data, target }: InputEvent): void {
    if (this.formerMarker !== undefined && data && !/^[.\sm]+$/i.test(data)) (target as HTMLInputElement).select();
  }

  /** Reads a pasted text as a whole time. What fits into a box is left to the box. */
  private handlePaste(event: ClipboardEvent): void {
    const text = event.clipboardData?.getData('text').trim() ?? '';
    if (/^(\d?\d|[ap]m?)$/i.test(text)) return;
    event.preventDefault();
    const time = readTime(text, this.clockFormat);
    this.refuse(time ? '' : `"${text.length > 20 ? `${text.slice(0, 20)}…` : text}" is not a time`);
    if (!time) return;
    this.typed.clear();
    this.take(time, !/[ap]/i.test(text));
    this.announce();
  }

  /** Selects the digits of a full box at a click, because it takes no more: the user has to type over them. */
  private selectFull({ target }: Event): void {
    const box = target as HTMLInputElement;
    this.isPressed = true;
    this.unseparated = undefined;
    this.overrun = '';
    this.isHourAlone = false;
    this.ownMarker = undefined;
    if (box.value.length === 2) box.select();
  }

  /** Stores a box and moves on to the next one. */
  private goOn(box: HTMLInputElement): void {
    this.store(partOf(box));
    const next = this.boxes[[...this.boxes].indexOf(box) + 1];
    next?.focus();
    next?.select();
  }

  private _appendZeroAndUpdateTimeValue(event: Event): void {
    const part = partOf(event.target as Element);
    this.store(part);
    if (part === 'ap') this.formerMarker = undefined;
    this.announce();
  }

  /** Makes what was typed a part of the time. A part that was emptied stays until the focus leaves all boxes. */
  private store(part: TimePart): void {
    const typed = this.typed.get(part);
    if (!typed) return;
    this.typed.delete(part);
    this.requestUpdate();
    const text = part === 'm' ? this.withTens(typed) : typed;
    if (part === 'm') this.takeOwnMarker();
    const { time, clockFormat, isMarkerWorkedOut } = this;
    if (part === 'ap') {
      this.formerMarker ??= time.amPm;
      this.ownMarker = undefined;
      this.take({ ...time, amPm: correctMarker(typed) }, false);
    } else if (part === 'h') {
      const isFree = isMarkerWorkedOut || deviceClock() === '24-hour';
      const isTold = Boolean(markerOfHour(padTwoDigits(typed), clockFormat));
      this.take(typeHour(time, typed, clockFormat), isFree || isTold);
      this.ownMarker = isFree && !isTold ? likelyMarker(this.h) : undefined;
    } else {
      this.take(correctTime({ ...time, [part]: padTwoDigits(text) }, clockFormat), isMarkerWorkedOut);
    }
  }

  private takeOwnMarker(): void {
    if (this.ownMarker && this.amPm) this.take({ ...this.time, amPm: this.ownMarker }, true);
    this.ownMarker = undefined;
  }

  /**
   * The minutes, together with a digit of theirs that stands among the hours: "130" is half past one, as "930" is half
   * past nine, although "13" alone is an hour.
   */
  private withTens(minutes: string): string {
    const { unseparated } = this;
    this.unseparated = undefined;
    if (minutes.length > 1 || !unseparated || !/^(1[0-5]|2[0-4])$/.test(unseparated.digits)) return minutes;
    const [hour = '', tens = ''] = unseparated.digits;
    this.take(unseparated.before, unseparated.isFree);
    this.typed.set('h', hour);
    this.store('h');
    // The field has shown PM for "13" until now: an afternoon stays one.
    this.ownMarker = undefined;
    return tens + minutes;
  }

  private _onArrowKeyUpOrDownPressUpdateTime(event: KeyboardEvent): void {
    if (event.key === 'Tab') {
      this.overrun = '';
      this.isHourAlone = false;
    }
    const isStep = event.key.endsWith('Up') || event.key.endsWith('Down');
    const box = event.target as HTMLInputElement;
    // Store what was typed just now, so that the step starts from it.
    if (isStep) {
      this.store(partOf(box));
      this.typed.clear();
      this.ownMarker = undefined;
      this.refuse('');
    }
    this.incrementOrDecrementOnKeyDown(event);
    // A full box takes no more digits, so the next ones have to replace those of the step.
    if (isStep) void this.updateComplete.then(() => box.select());
  }

  protected override render(): unknown {
    const { h, m, s, amPm } = this.time;
    const colon = (text: string): unknown =>
      html`<span class=${h || m || s || amPm ? 'colon-active' : ''} aria-hidden="true">${text}</span>`;
    return html`${this.renderBox('h', 'hh', 'Hours')}${colon(':')}${this.renderBox('m', 'mm', 'Minutes')}${
        this.mini ? nothing : html`${colon(':')}${this.renderBox('s', 'ss', 'Seconds')}`
      }${colon('')}${this.clockFormat === '12-hour' ? this.renderBox('ap', 'AM', 'AM or PM') : nothing}
      <span id="message" hidden aria-label=${this.message}></span>`;
  }

  private renderBox(part: TimePart, placeholder: string, name: string): unknown {
    return html`<input
      id="${part}-label"
      data-id="${part}-ip"
      size="2"
      maxlength="2"
      autocomplete="off"
      inputmode=${part === 'ap' ? 'text' : 'numeric'}
      placeholder=${placeholder}
      aria-label=${name}
      aria-required=${this.mandatory}
      aria-invalid=${this.invalid}
      aria-describedby="message"
      .value=${live(this.typed.get(part) ?? (part === 'ap' ? this.time.amPm : this.time[part]))}
      ?disabled=${this.disabled}
      @paste=${this.handlePaste}
      @beforeinput=${part === 'ap' ? this.goOnWithMarker : nothing}
      @input=${this._handleInputFieldChanged}
      @click=${this.selectFull}
      @blur=${this._appendZeroAndUpdateTimeValue}
      @keydown=${this._onArrowKeyUpOrDownPressUpdateTime}
    />`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-timepicker-input': VxTimepickerInput;
  }
}
