import { css } from 'lit';

export const styles = css`
  :host {
    --edge: 1rem;
    --top: calc(var(--edge) + env(safe-area-inset-top));
    --bottom: calc(var(--edge) + env(safe-area-inset-bottom));
    /* Room for the line and the shadow around the cards, which a scrolling column would cut off. */
    --line: 0.125rem;
    --shadow: 2rem;
    --beside: var(--shadow);
    position: fixed;
    z-index: 5;
    inset: calc(var(--top) - var(--line)) env(safe-area-inset-right) auto auto;
    display: flex;
    flex-direction: column;
    box-sizing: border-box;
    width: calc(var(--vx-notification-width) + var(--edge) + var(--shadow));
    max-width: none;
    height: auto;
    max-height: calc(100dvh - var(--top));
    margin: 0;
    padding: var(--line) var(--edge) var(--shadow) var(--beside);
    border: 0;
    overflow: hidden auto;
    scrollbar-width: thin;
    background: none;
    pointer-events: none; /* the room beside the cards belongs to the page */
  }
  :host([mobile]) {
    --top: calc(4.5rem + env(safe-area-inset-top));
    --beside: var(--edge);
    width: calc(100% - env(safe-area-inset-left) - env(safe-area-inset-right));
  }
  :host([position='top-left']) {
    inset: calc(var(--top) - var(--line)) auto auto env(safe-area-inset-left);
    padding-inline: var(--edge) var(--beside);
  }
  :host([position='bottom-right']) {
    inset: auto env(safe-area-inset-right) calc(var(--bottom) - var(--line)) auto;
  }
  :host([position='bottom-left']) {
    inset: auto auto calc(var(--bottom) - var(--line)) env(safe-area-inset-left);
    padding-inline: var(--edge) var(--beside);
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
  :host([position='bottom']) {
    inset: auto env(safe-area-inset-right) env(safe-area-inset-bottom) env(safe-area-inset-left);
    width: auto;
    padding: 0;
    container-type: inline-size;
    background: var(--base-4);
    pointer-events: auto;
  }
`;
