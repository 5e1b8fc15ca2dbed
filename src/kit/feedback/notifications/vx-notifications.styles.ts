import { css } from 'lit';

export const styles = css`
  :host {
    --edge: 1rem;
    --top: var(--edge);
    position: fixed;
    z-index: 5;
    inset: var(--top) var(--edge) auto auto;
    display: flex;
    flex-direction: column;
    width: var(--vx-notification-width);
    max-width: none;
    height: auto;
    max-height: none;
    margin: 0;
    padding: 0;
    border: 0;
    overflow: visible;
    background: none;
    pointer-events: none; /* the room beside the cards belongs to the page */
  }
  :host([mobile]) {
    --top: 4.5rem;
    width: calc(100% - 2 * var(--edge));
  }
  :host([position='top-left']) {
    inset: var(--top) auto auto var(--edge);
  }
  :host([position='bottom-right']) {
    inset: auto var(--edge) var(--edge) auto;
  }
  :host([position='bottom-left']) {
    inset: auto auto var(--edge) var(--edge);
  }
  :host([position^='top-']) ::slotted(*) {
    margin-bottom: 0.5rem;
  }
  :host([position^='bottom-']) ::slotted(*) {
    margin-top: 0.5rem;
  }
`;
