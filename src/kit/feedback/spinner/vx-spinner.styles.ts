import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    display: block;
    width: 100% !important; /* centred in its container, also where a page sizes its children */
  }
  .ring {
    box-sizing: border-box;
    margin: 0 auto;
    border: var(--vx-spinner-border-width) solid rgba(var(--ui-1), var(--opacity-6));
    border-top-color: rgb(var(--ui-2));
    border-radius: 50%;
    animation: turn 1s linear infinite;
  }
  :host([size='s']) .ring {
    width: var(--vx-spinner-width-s);
    height: var(--vx-spinner-height-s);
  }
  :host([size='m']) .ring {
    width: var(--vx-spinner-width-m);
    height: var(--vx-spinner-height-m);
  }
  @keyframes turn {
    from {
      transform: translateZ(0);
    }
    to {
      transform: translateZ(0) rotate(1turn);
    }
  }

  .label {
    max-width: 100%;
    height: var(--vx-spinner-label-line-height);
    margin-top: var(--vx-spinner-margin-top);
    overflow: hidden;
    color: var(--text-secondary);
    font: var(--body-1);
    line-height: var(--vx-spinner-label-height);
    text-align: center;
    text-overflow: ellipsis;
    white-space: nowrap;
  }

  :host([overlay]) {
    --cover-clearing: 0;
    --cover-opacity: var(--opacity-4);
  }
  :host([overlay][label]) {
    --cover-clearing: 5rem;
  }
  :host([overlay]) .ring {
    margin: 0;
    background: var(--base-3);
  }

  ${forcedColors({ muted: '.ring' })}
  @media (forced-colors: active) {
    .ring {
      border-top-color: SelectedItem !important;
    }
  }
`;
