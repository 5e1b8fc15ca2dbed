import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    position: fixed;
    z-index: 999;
    inset: auto;
    display: block;
    box-sizing: border-box;
    width: max-content;
    max-width: min(var(--vx-tooltip-max-content-width), 100vw - 1rem);
    height: auto;
    margin: 0;
    margin-top: var(--vx-tooltip-margin-top-value) !important;
    padding: var(--vx-tooltip-content-padding);
    border: 0;
    border-radius: var(--vx-tooltip-content-border-radius);
    overflow: hidden;
    background: var(--base-4);
    box-shadow: var(--shadow-overlay);
    color: var(--text-primary);
    font: var(--body-2);
    line-height: var(--vx-tooltip-label-line-height);
    text-align: start;
    white-space: normal;
    overflow-wrap: anywhere;
    opacity: 0;
    visibility: hidden;
    /* While it fades the tooltip still takes the pointer, which may be on its way from the target. */
    transition:
      opacity var(--transition-time),
      visibility var(--transition-time),
      overlay var(--transition-time) allow-discrete;
  }
  :host([visible]) {
    opacity: 1;
    visibility: visible;
  }
  /* Pages bind texts that can be missing: without any content no empty box shows. */
  :host(:empty:is([label=''], :not([label])):is([title=''], :not([title])):not([icon])) {
    visibility: hidden;
  }
  :host([visible][delay]) {
    transition-delay: 0.4s;
  }
  :host([title]:not([title=''])) {
    padding: var(--vx-tooltip-padding-title);
  }

  .title {
    margin-bottom: var(--vx-tooltip-margin-value);
    font: var(--title-2);
    line-height: var(--vx-tooltip-title-line-height);
  }
  .text {
    display: flex;
    align-items: center;
  }
  vx-icon {
    margin-right: var(--vx-tooltip-margin-value);
  }

  ${forcedColors({ framed: ':host' })}
`;
