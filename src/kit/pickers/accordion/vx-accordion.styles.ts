import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    --gap: var(--vx-accordion-content-items-margin-top);
    display: block;
    width: 100%;
  }
  @media (pointer: coarse) {
    :host {
      --gap: var(--vx-accordion-content-items-margin-top-touch);
    }
  }
  .wrapper {
    border-radius: 0.125rem;
    background: var(--base-3);
    box-shadow: var(--shadow-raised);
  }
  :host([flat]) .wrapper {
    border-radius: 0;
    background: transparent;
    box-shadow: none;
  }
  :host([expanded]) .wrapper {
    padding-bottom: var(--vx-accordion-wrapper-padding-bottom);
  }

  .header {
    display: flex;
    align-items: center;
    box-sizing: border-box;
    min-height: var(--vx-accordion-header-wrapper-min-height);
    padding: var(--vx-accordion-container-padding-left-right);
    outline: none;
    cursor: pointer;
    -webkit-tap-highlight-color: transparent;
  }
  :host([flat]) .header {
    padding: 0;
  }
  .header:focus-visible {
    outline: var(--focus-outline);
    outline-offset: -0.125rem;
  }
  .icon {
    padding: var(--vx-accordion-icon-padding);
  }
  .label,
  .info {
    overflow: hidden;
    text-overflow: ellipsis;
    white-space: nowrap;
  }
  .label {
    flex: 1 1 auto;
    padding: var(--vx-accordion-header-label-info-padding);
    line-height: var(--vx-accordion-label-line-height);
  }
  :host([label-rows='auto']) .label {
    white-space: normal;
    overflow-wrap: anywhere;
  }
  :host([info]) .label {
    min-width: 3.375rem;
  }
  .info {
    flex: 0 1 auto;
    min-width: 1.125rem;
    text-align: right;
  }
  .header-slot {
    flex: 1;
    min-width: 0;
    max-width: calc(100% - 2.5rem);
    margin-right: 0.5rem;
  }
  .header-slot ::slotted(*) {
    padding: var(--vx-accordion-header-label-info-padding);
    font-size: var(--font-size-header-2);
    font-weight: 700;
    line-height: var(--vx-accordion-label-line-height);
  }

  .accordion-expand {
    margin: var(--vx-accordion-expand-icon-margin);
    color: rgba(var(--ui-1), var(--opacity-3));
    transition: transform var(--transition-time);
  }
  :host([flat]) .accordion-expand {
    margin: 0.25rem 0;
  }
  :host([arrow-invert]) .accordion-expand {
    margin: var(--vx-accordion-arrow-invert-margin);
  }
  :host([expanded]) .accordion-expand {
    transform: rotate(180deg);
  }
  :host(:not(.touch-device)) .header:hover .accordion-expand {
    color: rgba(var(--ui-1), var(--opacity-2));
  }

  .content {
    display: flex;
    flex-direction: column;
    box-sizing: border-box;
    width: calc(100% - 2 * var(--vx-accordion-content-wrapper-width));
    max-height: 0;
    padding: var(--vx-accordion-container-padding-left-right);
    overflow: clip;
    color: var(--text-primary);
    font: var(--body-1);
    line-height: var(--vx-accordion-content-wrapper-line-height);
    opacity: 0;
    visibility: hidden;
    transition:
      opacity var(--transition-time),
      visibility var(--transition-time);
  }
  :host([expanded]) .content {
    max-height: 9999rem;
    overflow: visible;
    opacity: 1;
    visibility: inherit;
  }
  .content > ::slotted(*) {
    margin-top: var(--gap);
  }
  .content > ::slotted(:first-child) {
    margin-top: var(--vx-accordion-content-first-item-margin-top);
  }
  .content > ::slotted(vx-menu-item) {
    margin-top: 0;
  }
  .footer {
    display: flex;
    justify-content: flex-end;
    gap: 0.5rem;
    margin-top: 1rem;
  }

  :host([disabled]) {
    pointer-events: none;
  }
  :host([disabled]) :is(.label, .info),
  :host([disabled]) .header-slot ::slotted(*) {
    color: var(--text-disabled);
  }

  ${forcedColors({ framed: ':host(:not([flat])) .wrapper', muted: ':host([disabled]) :is(.label, .info)' })}
`;
