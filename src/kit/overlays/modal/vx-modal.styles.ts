import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    z-index: 5;
    display: grid;
    /* The row is as high as the box would like to be, and stands in the middle of the window. */
    grid-template: minmax(0, auto) / 100%;
    align-content: center;
    justify-items: center;
    padding: max(env(safe-area-inset-top), var(--vx-safe-bottom)) env(safe-area-inset-right)
      max(env(safe-area-inset-top), var(--vx-safe-bottom)) env(safe-area-inset-left);
  }

  /* A page that pins something to an edge of the dialog's content keeps the focus clear of it. */
  div {
    scroll-padding: inherit;
  }

  /*
   * Over the shield that covers the page: whoever knows a dialog uses its fields and lists at once, and only its answers
   * wait. So the box fades in where it stays.
   */
  .box {
    position: relative;
    z-index: 1;
    display: flex;
    box-sizing: border-box;
    align-self: end;
    max-width: 100%;
    /* Where notices take the upper edge, the box ends below them, and its buttons stay where they are. */
    max-height: calc(50dvh + 50% - var(--vx-safe-top));
    border-radius: 0.125rem;
    overflow: hidden;
    background: var(--base-4);
    box-shadow: var(--shadow-navigation);
  }
  /* Short questions keep some room around them, as far as a low window has it. */
  :host([modal-height='auto']) .box {
    min-height: min(12.5rem, 50dvh);
  }
  .rows {
    display: flex;
    flex: 1;
    flex-direction: column;
    min-width: 0;
    overflow: auto;
  }
  .content {
    display: flex;
    flex: 1 1 auto;
    flex-direction: column;
    min-height: 0;
  }

  .title {
    display: flex;
    flex: none;
    align-items: center;
    box-sizing: border-box;
    height: var(--vx-modal-label-wrapper-height);
    padding: var(--vx-modal-label-wrapper-padding);
  }
  .title > vx-icon {
    margin-right: var(--vx-modal-icon-margin-right);
  }
  .label {
    line-height: var(--vx-modal-modal-label-line-height);
  }
  .functions {
    gap: var(--vx-modal-functions-wrapper-gap);
    margin-left: var(--vx-modal-functions-wrapper-margin-left);
  }

  .header {
    display: flex;
    flex: none;
  }
  .header > div {
    flex: 1;
    min-width: 0;
    overflow: hidden;
  }
  .header ::slotted(*) {
    margin: 1rem;
  }
  .header ::slotted(vx-tabs) {
    margin: 0 0 1rem;
  }
  .header vx-icon {
    margin: var(--vx-modal-close-button-2-margin);
  }

  .body {
    flex: 1 1 auto;
    box-sizing: border-box;
    min-height: 0;
    padding: var(--vx-modal-body-wrapper-padding);
    overflow: auto;
    font: var(--body-1);
    line-height: 1.25rem;
  }
  /* A card at the top keeps the line around it, which the scrolling body would cut off. */
  .title:not([hidden]) ~ .body,
  .header:not([hidden]) ~ .body {
    margin-top: -0.0625rem;
    padding-top: 0.0625rem;
  }
  .content:has(~ .footer:not([hidden])) .body {
    padding-bottom: 0.0625rem;
  }
  .body ::slotted(:not(vx-menu-item, :nth-last-child(1 of :not([slot])))) {
    margin-bottom: var(--vx-modal-wrapper-content-margin-bottom);
  }
  .body ::slotted(vx-badge) {
    display: block;
  }

  .footer {
    position: relative;
    flex: none;
    padding: var(--vx-modal-footer-wrapper-padding);
    font: var(--body-2);
    line-height: 1rem;
  }
  .footer ::slotted(*) {
    margin-left: var(--vx-modal-footer-wrapper-margin-left);
  }

  /* Between title and buttons a low window would leave a slit: there the title scrolls along. The buttons never do. */
  @media (height < 30rem) {
    .content {
      overflow: auto;
    }
    .body {
      flex: 1 0 auto;
      overflow: visible;
    }
    /* The room below belongs to what scrolls, as elsewhere: buttons of the content stick to its edge. */
    .content:not(:has(~ .footer:not([hidden]))) {
      padding-bottom: var(--vx-modal-body-wrapper-padding);
    }
    .content .body {
      padding-bottom: 0;
    }
  }

  ${forcedColors({ framed: '.box' })}
`;
