import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    --current-scale: var(--vx-popover-current-scale);
    --surface: var(--base-4);
    position: fixed;
    z-index: 999;
    inset: auto;
    display: flex;
    flex-direction: column;
    box-sizing: border-box;
    width: var(--vx-popover-width);
    min-width: var(--vx-popover-min-width);
    max-width: 100vw;
    height: auto;
    margin: 0;
    margin-top: 0 !important;
    padding: 0;
    border: 0;
    border-radius: 0.125rem;
    outline: none;
    overflow: visible;
    background: var(--surface);
    box-shadow: var(--shadow-overlay);
    color: var(--text-primary);
    font: var(--body-1);
    overflow-wrap: anywhere;
    opacity: 0;
    visibility: hidden;
    pointer-events: none;
    transition:
      opacity var(--transition-time) ease-in-out,
      visibility var(--transition-time) ease-in-out,
      overlay var(--transition-time) allow-discrete;
  }
  :host([visible]) {
    opacity: 1;
    visibility: visible;
    pointer-events: auto;
    /* Visible from the first moment, since nothing hidden takes the focus. */
    transition-property: opacity;
  }
  /* The pointer may be on its way from the target while the menu already fades. */
  :host([sub-menu]) {
    pointer-events: auto;
    transform: translateY(var(--vx-popover-submenu-translateY));
  }
  :host(:not([label])) {
    padding: var(--vx-popover-headerless-body-top-padding);
  }

  :host([blur-background]:not([mobile])) {
    --surface: rgba(var(--blur-background-1), var(--opacity-3));
    backdrop-filter: blur(var(--blur-1));
  }
  @supports (-moz-appearance: none) {
    :host([blur-background]:not([mobile])) {
      --surface: rgba(var(--blur-background-1), var(--opacity-2));
    }
  }

  .panel {
    display: flex;
    flex: 1;
    flex-direction: column;
    min-height: 0;
  }

  .header {
    display: flex;
    flex: none;
    align-items: center;
    padding: var(--vx-popover-header-padding);
  }
  [empty-function] > .header {
    padding-right: var(--vx-popover-header-padding-with-empty-function-slot);
  }
  .header > vx-icon {
    margin-right: var(--vx-popover-header-icon-margin-right);
  }
  .label {
    padding: var(--vx-popover-label-padding);
    line-height: var(--vx-popover-label-line-height);
  }
  .panel:not([empty-function]) .label {
    margin-right: var(--vx-popover-label-margin-right);
  }
  .functions {
    gap: var(--vx-popover-gap-between-function-slot-elements);
  }
  :host([label-rows='auto']) .label {
    white-space: normal;
  }
  :host([label-rows='auto']) .functions {
    align-self: flex-start;
  }

  .body {
    display: flex;
    flex: 1;
    flex-direction: column;
    line-height: var(--vx-popover-content-line-height);
  }
  :host([label]) .body {
    padding: var(--vx-popover-body-padding);
  }
  .body ::slotted(:not(vx-menu-item, :nth-last-child(1 of :not([slot])))) {
    margin-bottom: var(--vx-popover-body-wrapper-margin-bottom);
  }

  .footer {
    gap: var(--vx-popover-gap-between-footer-slot-elements);
    padding-top: var(--vx-popover-headerless-body-top-padding);
  }
  :host([label]) .footer {
    padding: var(--vx-popover-footer-padding);
  }

  .arrow {
    position: absolute;
    width: 0;
    height: 0;
    border: solid transparent;
    border-width: var(--vx-popover-arrow-border-width);
    border-bottom-color: var(--surface);
    /* Continues the line around the panel along the two free sides of the arrow. */
    filter: drop-shadow(0 -0.0625rem 0 rgba(var(--ui-1), 0.15));
    transform-origin: var(--vx-popover-arrow-transform-origin);
    /* It is placed by the middle of its base. */
    translate: -50% -100%;
  }

  :host([mobile]) {
    inset: 0 auto auto 0 !important;
    justify-content: flex-end;
    width: 100%;
    min-width: 0;
    max-width: none;
    height: 100%;
    max-height: none;
    padding: 0;
    border-radius: 0;
    background: rgba(0, 0, 0, var(--opacity-4));
    box-shadow: none;
    transform: none;
  }
  :host([mobile]) .panel {
    flex: none;
    box-sizing: border-box;
    max-height: calc(100% - 6.5rem);
    padding: 0 env(safe-area-inset-right) var(--vx-safe-bottom) env(safe-area-inset-left);
    overflow: auto;
    background: var(--base-4);
  }
  :host([mobile]) :is(.body, .header, .footer) {
    flex: none;
  }
  :host([mobile]:not([label])) .body {
    padding: var(--vx-popover-headerless-body-top-padding);
  }

  ${forcedColors({ framed: ':host(:not([mobile])), :host([mobile]) .panel' })}
  /* The arrow is a triangle made of borders. A contrast theme would show all of them. */
  @media (forced-colors: active) {
    .arrow {
      display: none;
    }
  }
`;
