import { css, html, nothing } from 'lit';
import { customElement, property, queryAll } from 'lit/decorators.js';
import { live } from 'lit/directives/live.js';
import { partOf, TimeParts } from './time-parts';
import {
  completeTime,
  correctMarker,
  correctTime,
  correctTyped,
  padTwoDigits,
  type TimePart,
  markerOfHour,
  runsIntoMinutes,
} from './time-rules';
import './vx-timepicker.tokens';

/**
 * The boxes of a time field, into which the time is typed.
 *
 * @fires time-value-changed - The parts have changed.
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

  /** The boxes of digits that the user has emptied. Their parts stay until the focus leaves. */
  private readonly emptied = new Set<'h' | 'm' | 's'>();

  constructor() {
    super();
    this.addEventListener('blur', this._updateTimeWhenInputFieldHasValue);
  }

  override focus(options?: FocusOptions): void {
    this.boxes[0]?.focus(options);
    this.boxes[0]?.select();
  }

  /** Fills in what is missing once the focus has left all boxes. */
  private _updateTimeWhenInputFieldHasValue(): void {
    const time = this.time;
    if (!time.h && !time.m && !time.s && !time.amPm) return;
    for (const part of this.emptied) time[part] = '';
    const isEmptied = this.emptied.size && !time.h && !time.m && (this.mini || !time.s);
    this.emptied.clear();
    this.time = isEmptied ? { h: '', m: '', s: '', amPm: '' } : completeTime(time, this.mini, this.clockFormat);
    this.announce();
  }

  // On-screen keyboards report no keys, so corrections follow the text and not the keys.
  private _handleInputFieldChanged(event: InputEvent): void {
    const box = event.target as HTMLInputElement;
    const part = partOf(box);
    const typed = box.value;
    if (part === 'ap') {
      if (typed.trim() && !event.inputType?.startsWith('delete')) this.store(box);
    } else if (/[:.,\sap]/i.test(typed)) {
      this.endPart(box, typed);
    } else if (part === 'h' && runsIntoMinutes(typed, this.clockFormat)) {
      this.endPart(box, typed.charAt(0));
      // Wait for the update, because it puts the former minutes back.
      void this.updateComplete.then(() => (this.boxes[1]!.value = typed.charAt(1)));
    } else {
      const marker = part === 'h' && markerOfHour(typed, this.clockFormat);
      if (marker) this.amPm = marker;
      box.value = correctTyped(typed, part, this.clockFormat);
      if (typed) this.emptied.delete(part);
      else this.emptied.add(part);
      if (box.value.length === 2 && !/\D/.test(typed)) this.goOn(box);
    }
    this.announce();
  }

  /**
   * Ends a part when a separator follows its digits, as in "2:30 pm". "a" and "p" lead to the box for AM and PM. After
   * a full box the separator is ignored, because the next box already has the focus.
   */
  private endPart(box: HTMLInputElement, typed: string): void {
    const marker = this.clockFormat === '12-hour' && /[ap]/i.exec(typed)?.[0];
    const digits = typed.replace(/\D/g, '');
    const part = partOf(box) as 'h' | 'm' | 's';
    if (digits) this.emptied.delete(part);
    box.value = digits || this.time[part];
    if (digits || marker) this.store(box);
    if (marker) {
      const last = [...this.boxes].at(-1)!;
      last.focus();
      last.value = marker;
      this.store(last);
    } else if (digits) {
      this.goOn(box);
    } else {
      // The old digits stay, but the next ones that are typed replace them.
      box.select();
    }
  }

  /** Selects the digits of a full box at a click, because it takes no more: the user has to type over them. */
  private selectFull({ target }: Event): void {
    const box = target as HTMLInputElement;
    if (box.value.length === 2) box.select();
  }

  /** Moves on from a full box to the next one. */
  private goOn(box: HTMLInputElement): void {
    const next = this.boxes[[...this.boxes].indexOf(box) + 1];
    if (next) {
      next.focus();
      next.select();
    } else {
      this.store(box);
    }
  }

  private _appendZeroAndUpdateTimeValue(event: Event): void {
    const box = event.target as HTMLInputElement;
    if (partOf(box) !== 'ap' && !box.value) return;
    this.store(box);
    this.announce();
  }

  private store(box: HTMLInputElement): void {
    const part = partOf(box);
    const marker = part === 'h' && markerOfHour(box.value, this.clockFormat);
    if (marker) this.amPm = marker;
    if (part === 'ap') this.amPm = box.value.trim() && correctMarker(box.value.trim());
    else if (box.value) this.time = correctTime({ ...this.time, [part]: padTwoDigits(box.value) }, this.clockFormat);
    box.value = part === 'ap' ? this.amPm : this[part];
  }

  private _onArrowKeyUpOrDownPressUpdateTime(event: KeyboardEvent): void {
    // Store what was typed just now, so that the step starts from it.
    const box = event.target as HTMLInputElement;
    if (event.key.endsWith('Up') || event.key.endsWith('Down')) {
      if (box.value) this.store(box);
      this.emptied.clear();
    }
    this.incrementOrDecrementOnKeyDown(event);
  }

  protected override render(): unknown {
    const { h, m, s, amPm } = this.time;
    const colon = (text: string): unknown =>
      html`<span class=${h || m || s || amPm ? 'colon-active' : ''} aria-hidden="true">${text}</span>`;
    return html`${this.renderBox('h', 'hh', 'Hours')}${colon(':')}${this.renderBox('m', 'mm', 'Minutes')}${
      this.mini ? nothing : html`${colon(':')}${this.renderBox('s', 'ss', 'Seconds')}`
    }${colon('')}${this.clockFormat === '12-hour' ? this.renderBox('ap', 'AM', 'AM or PM') : nothing}`;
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
      .value=${live(part === 'ap' ? this.time.amPm : this.time[part])}
      ?disabled=${this.disabled}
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
