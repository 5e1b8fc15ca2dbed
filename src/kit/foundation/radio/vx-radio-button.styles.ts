import { css } from 'lit';
import { forcedColors } from '../forced-colors';

export const styles = css`
  :host {
    display: flex;
    align-items: flex-start;
    width: 100%;
    color: var(--text-primary);
    font: var(--body-1);
    line-height: var(--vx-radio-button-label-line-height);
    outline: none;
    cursor: pointer;
    -webkit-user-select: none;
    user-select: none;
    -webkit-tap-highlight-color: transparent;
  }
  :host([label='']) {
    width: fit-content;
  }

  .pseudo-radio {
    --line: rgba(var(--ui-1), var(--opacity-4));
    flex: none;
    box-sizing: border-box;
    width: var(--vx-radio-button-size);
    height: var(--vx-radio-button-size);
    margin-top: calc((var(--vx-radio-button-label-line-height) - var(--vx-radio-button-size)) / 2);
    border: var(--vx-radio-button-border-width) solid var(--line);
    border-radius: 50%;
    transition: border var(--hover-transition-time);
  }
  .label {
    display: -webkit-box;
    margin-left: var(--vx-radio-button-label-margin);
    overflow: hidden;
    overflow-wrap: anywhere;
    -webkit-box-orient: vertical;
    -webkit-line-clamp: 2;
  }

  :host([active]) .pseudo-radio {
    --line: rgb(var(--ui-2));
    border-width: var(--vx-radio-button-active-border-width);
  }
  :host([active][neutral]) .pseudo-radio {
    --line: rgba(var(--ui-1), var(--opacity-3));
  }
  :host(:not([active], .no-hovermq):hover) .pseudo-radio {
    --line: rgba(var(--ui-1), var(--opacity-3));
  }
  :host([active]:not(.no-hovermq):hover) .pseudo-radio {
    --line: rgb(var(--ui-3));
  }
  :host([active][neutral]:not(.no-hovermq):hover) .pseudo-radio {
    --line: rgba(var(--ui-1), var(--opacity-2));
  }

  :host([disabled]) {
    color: var(--text-disabled);
    pointer-events: none;
  }
  :host([disabled]) .pseudo-radio,
  :host([disabled][neutral]) .pseudo-radio {
    --line: rgba(var(--ui-1), var(--opacity-5));
  }
  :host([disabled][active]:not([neutral])) .pseudo-radio {
    --line: rgba(var(--ui-2), var(--opacity-5));
  }

  :host(:focus-visible) .pseudo-radio {
    outline: var(--focus-outline);
    outline-offset: 0.125rem;
  }

  ${forcedColors({ muted: ':host([disabled]) .pseudo-radio' })}
`;
