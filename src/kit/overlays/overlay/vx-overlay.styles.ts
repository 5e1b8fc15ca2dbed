import { css } from 'lit';

export const styles = css`
  :host {
    position: fixed;
    inset: auto;
    box-sizing: border-box;
    width: fit-content;
    height: fit-content;
    margin: 0;
    padding: 0;
    border: 0;
    outline: none;
    background: transparent;
    color: inherit;
    overflow: visible;
  }
  :host(:not([shown])) {
    display: none;
  }
  :host([shown]) {
    display: block;
  }
`;
