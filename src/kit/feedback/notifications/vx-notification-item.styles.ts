import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    position: relative;
    display: flex;
    flex: none;
    flex-direction: column;
    box-sizing: border-box;
    width: 100%;
    max-height: 200vh;
    border-radius: 0.125rem;
    overflow: hidden;
    background: var(--base-4);
    box-shadow: var(--shadow-overlay);
    color: var(--text-primary);
    pointer-events: auto;
    transition:
      opacity var(--transition-time) ease-in-out,
      transform var(--transition-time) ease-in-out;
  }
  /* First the card slides out, then it gives up its room. */
  :host(:not([visible])) {
    width: 0;
    max-height: 0;
    margin: 0 !important;
    padding: 0;
    opacity: 0;
    visibility: hidden;
    pointer-events: none;
    transform: translateX(5rem);
    transition:
      opacity var(--transition-time) ease-in-out,
      transform var(--transition-time) ease-in-out,
      width 0s var(--transition-time),
      max-height 0s var(--transition-time),
      margin 0s var(--transition-time),
      padding 0s var(--transition-time),
      visibility 0s var(--transition-time);
  }

  :host([flat]) {
    background: none;
    box-shadow: var(--shadow-flat);
  }
  :host([flat]:not(.touch-device):hover) {
    background: rgba(var(--ui-1), var(--opacity-7));
  }
  :host([inline]) {
    --kind: rgba(var(--ui-1), var(--opacity-4));
    padding-left: 0.25rem;
    background: linear-gradient(var(--kind) 0 0) 0 0 / 0.25rem 100% no-repeat rgba(var(--ui-1), var(--opacity-7));
    box-shadow: none;
    transition: none !important;
  }
  :host(:is([inline], [compact])[type='error']) {
    --kind: rgb(var(--functional-red));
  }
  :host(:is([inline], [compact]):is([type='alert'], [type='warning'])) {
    --kind: rgb(var(--functional-yellow));
  }
  :host(:is([inline], [compact]):is([type='confirmation'], [type='success'])) {
    --kind: rgb(var(--functional-green));
  }

  .header {
    display: flex;
    align-items: flex-start;
    margin: var(--vx-notification-item-header-margin);
  }
  .header > vx-icon:not([button]) {
    margin: var(--vx-notification-item-header-icon-margin);
  }
  .label {
    display: -webkit-box;
    flex: 1;
    min-width: 0;
    max-height: var(--vx-notification-item-header-max-height);
    margin: var(--vx-notification-item-header-text-margin);
    overflow: hidden;
    line-height: var(--vx-notification-item-header-line-height);
    overflow-wrap: anywhere;
    -webkit-box-orient: vertical;
    -webkit-line-clamp: 2;
  }
  /* Centres the close icon on the first line of text, although on some scales the icon is taller than the line. */
  [button] {
    --line: var(--vx-notification-item-header-line-height);
    margin-block: calc((var(--line) - var(--vx-icon-size-s)) / 2);
  }
  .description > [button] {
    --line: var(--vx-notification-item-description-line-height);
  }
  vx-badge {
    align-self: center;
    margin: var(--vx-notification-item-badge-margin);
  }

  .description {
    margin: var(--vx-notification-item-description-container-margin);
  }
  .header:has(> vx-icon:first-child:not([button])) + .description {
    padding-left: var(--vx-notification-item-description-indent);
  }
  .description > vx-text {
    line-height: var(--vx-notification-item-description-line-height);
    overflow-wrap: anywhere;
  }
  :host(:not([label])) .description {
    display: flex;
    flex-direction: row-reverse;
    align-items: flex-start;
    margin: var(--vx-notification-item-no-label-description-container-margin);
  }
  :host(:not([label])) .description > vx-text {
    flex: 1;
    width: auto;
    min-width: 0;
    margin: var(--vx-notification-item-description-text-margin);
  }
  .description > vx-icon:not([button]) {
    margin: var(--vx-notification-item-description-icon-margin);
  }
  ::slotted(:not([slot], vx-menu-item, :nth-child(1 of :not([slot])))) {
    margin-top: var(--vx-notification-item-description-slot-elements-margin-top);
  }

  .footer {
    display: flex;
    flex-flow: row-reverse wrap;
    align-items: center;
    margin: var(--vx-notification-item-footer-margin);
  }
  .footer ::slotted(*) {
    margin-left: var(--vx-notification-item-footer-slot-child-margin-left);
  }

  :host([compact]) {
    --kind: rgba(var(--ui-1), var(--opacity-4));
    display: grid;
    grid-template-columns: auto minmax(0, 1fr) auto;
    align-items: center;
    padding: 0.5rem 1rem;
    border-radius: 0;
    background: linear-gradient(var(--kind) 0 0) 0 0 / 0.25rem 100% no-repeat var(--base-4);
    box-shadow: inset 0 0.0625rem rgba(var(--ui-1), var(--opacity-6));
  }
  :host([compact]:not([visible])) {
    padding: 0;
  }
  :host([compact]) :is(.header, .description) {
    display: contents;
  }
  :host([compact]) :is(.header, .description) > vx-icon:not([button]) {
    margin: 0 0.75rem 0 0;
  }
  :host([compact]) :is(.label, .description > vx-text) {
    grid-column: 2;
    margin: 0;
    line-height: 1.25rem;
  }
  :host([compact]) .label {
    font: var(--title-1);
  }
  :host([compact]) [button] {
    grid-area: 1 / 3;
    margin: 0 0 0 0.75rem;
  }
  /* Below the close icon the text has the whole width, so that the card takes less of a phone. */
  :host([compact][label]) .description > vx-text {
    grid-column: 2 / -1;
  }
  /* At the left, so that a second tap doesn't reach the buttons that pages have at the right. */
  :host([compact]) .footer {
    grid-column: 2;
    justify-content: flex-end;
    margin: 0.5rem 0 0.25rem;
  }
  :host([compact]) .footer ::slotted(*) {
    margin-left: 0;
  }
  /* Where there is room, all of it stands in one line. */
  @container (width > 47.9375rem) {
    :host([compact]) {
      grid-template-columns: auto auto minmax(0, max-content) auto auto;
      justify-content: start;
      min-height: 3rem;
    }
    :host([compact][label]) .description > vx-text {
      grid-column: 3;
      width: auto;
      margin-left: 1rem;
    }
    :host([compact]) .footer {
      grid-column: 2 / -1;
    }
    :host([compact]) [button] {
      grid-area: 1 / 5;
      margin-left: 1rem;
    }
    /* On a tablet the button stays at the left, as on phones. */
    @media not (pointer: coarse) {
      :host([compact]) .footer {
        grid-area: 1 / 4;
        margin: 0 0 0 1rem;
      }
    }
  }

  ${forcedColors({ framed: ':host' })}
`;
