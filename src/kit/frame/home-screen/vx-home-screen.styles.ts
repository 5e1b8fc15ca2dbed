import { css } from 'lit';

export const styles = css`
  :host {
    position: relative;
    display: flex;
    align-items: center;
    justify-content: center;
    box-sizing: border-box;
    width: 100%;
    height: 100%;
    overflow: hidden auto;
  }
  .cards {
    display: flex;
    flex-wrap: wrap;
    align-items: center;
    justify-content: center;
    min-height: fit-content;
    max-width: calc(100% + 1rem);
    max-height: calc(100% + 1rem);
    margin: -0.5rem;
  }
  .cards ::slotted(vx-card) {
    width: var(--vx-home-screen-card-width);
    height: var(--vx-home-screen-card-height);
  }
  .cards ::slotted(vx-card:not(:nth-child(1 of vx-card))) {
    margin-left: var(--vx-home-screen-card-margin-right);
  }

  :host([mobile]) {
    align-items: flex-start;
  }
  :host([mobile]) .cards {
    flex: none;
    flex-flow: column;
    width: calc(100% + 1rem);
  }
  :host([mobile]) ::slotted(vx-home-card) {
    width: calc(100% - 1rem);
  }

  .functions-button {
    position: fixed;
    right: var(--vx-home-screen-functions-button-right);
    bottom: var(--vx-home-screen-functions-button-bottom);
  }
  .functions-card {
    position: fixed;
    right: var(--vx-home-screen-functions-card-right);
    bottom: var(--vx-home-screen-functions-card-bottom);
    width: var(--vx-home-screen-functions-card-width);
    transition: all var(--transition-time);
  }
  .functions-card:not([active]) {
    margin-bottom: -1rem;
    opacity: 0;
    visibility: hidden;
    pointer-events: none;
  }
  .functions {
    margin: -0.5rem 0;
  }
`;
