import { css } from 'lit';

export const styles = css`
  :host {
    display: flex;
    flex-direction: column;
    width: 100%;
    height: 100%;
  }
  .row {
    display: flex;
    flex: 1;
    min-height: 0;
    overflow: hidden;
    background: var(--base-1);
  }
  :host([flat]) .row {
    background: var(--base-3);
  }
  .main {
    flex: 1;
    min-width: 0;
    overflow: hidden auto;
  }
  .body {
    display: flex;
    justify-content: center;
    box-sizing: border-box;
    height: 100%;
    padding: var(--vx-page-body-wrapper-padding);
    overflow: hidden;
  }
  :host([no-padding]) .body {
    padding: 0;
  }
  :host([scrollable]) .body {
    min-height: fit-content;
    overflow-y: auto;
  }

  .body ::slotted(:not(vx-badge, vx-tag, vx-tooltip, vx-button)) {
    width: 100%;
  }
  .body ::slotted(vx-button:not([icon-position])) {
    width: fit-content;
  }

  .spinner-parent-element {
    scroll-snap-type: y mandatory;
    scrollbar-width: none;
    overscroll-behavior-y: contain;
  }
  :host([refreshing]) .spinner-parent-element {
    scroll-snap-type: none;
  }
  .spinner-parent-element .body {
    height: auto;
    min-height: 100%;
    scroll-snap-align: start;
  }
  .spinner {
    display: flex;
    justify-content: center;
    padding-top: 1rem;
  }

  /* A low window, or one at 400 %, has no room for bars that stay: there the page scrolls as a whole. */
  @media (height < 30rem) {
    :host {
      overflow: hidden auto;
      /* What takes the focus does not stop below the heads of a table. */
      scroll-padding-top: 4rem;
    }
    .row {
      flex: 1 0 auto;
      overflow: visible;
    }
    .main {
      display: flex;
      flex-direction: column;
      overflow: visible;
    }
    .body {
      flex: 1 0 auto;
      height: auto;
      overflow: visible;
    }
  }

  :host([vx-vrt-mode]) {
    display: inline-block;
    width: auto;
    height: auto;
  }
`;
