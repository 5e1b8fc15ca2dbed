import { css } from 'lit';

export const styles = css`
  :host {
    --edge: 1rem;
    --top: var(--edge);
    /* Where the column scrolls, it would cut off the line and the shadow around its cards. */
    --line: 0.125rem;
    --shadow: 2rem;
    position: fixed;
    z-index: 5;
    inset: calc(var(--top) - var(--line)) 0 auto auto;
    display: flex;
    flex-direction: column;
    box-sizing: border-box;
    width: calc(var(--vx-notification-width) + var(--edge) + var(--shadow));
    max-width: none;
    height: auto;
    max-height: calc(100dvh - var(--top));
    margin: 0;
    padding: var(--line) var(--edge) var(--shadow) var(--shadow);
    border: 0;
    overflow: hidden auto;
    scrollbar-width: thin;
    background: none;
    pointer-events: none; /* the room beside the cards belongs to the page */
  }
  :host([mobile]) {
    --top: 4.5rem;
    width: 100%;
    padding-inline: var(--edge);
  }
  :host([position='top-left']) {
    inset: calc(var(--top) - var(--line)) auto auto 0;
    padding-inline: var(--edge);
  }
  :host([position='bottom-right']) {
    inset: auto 0 calc(var(--edge) - var(--line)) auto;
  }
  :host([position='bottom-left']) {
    inset: auto auto calc(var(--edge) - var(--line)) 0;
    padding-inline: var(--edge);
  }
  :host([position^='top-']) ::slotted(*) {
    margin-bottom: 0.5rem;
  }
  :host([position^='bottom-']) {
    padding-block: var(--shadow) var(--line);
  }
  :host([position^='bottom-']) ::slotted(*) {
    margin-top: 0.5rem;
  }
`;
