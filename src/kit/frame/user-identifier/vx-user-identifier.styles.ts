import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    display: flex;
    align-items: center;
    min-height: fit-content;
    outline: none;
    color: var(--text-secondary);
    cursor: pointer;
    transition: color var(--hover-transition-time);
  }
  :host(:not(.touch-device):hover) {
    color: var(--text-primary);
  }
  :host(.focus) {
    outline: var(--focus-outline);
  }
  :host([access-context]) {
    width: max-content;
  }
  :host([access-context][condensed]) {
    margin-block: -0.25rem;
  }

  .circle {
    --size: var(--vx-user-identifier-circle-dimension);
    display: flex;
    flex: none;
    align-items: center;
    justify-content: center;
    width: var(--size);
    height: var(--size);
    margin: var(--vx-user-identifier-margin);
    border-radius: 50%;
    overflow: hidden;
    background: rgba(var(--ui-1), var(--opacity-6));
    font: var(--title-1);
  }
  .circle.image {
    --size: var(--vx-user-identifier-image-circle);
    margin: 0;
  }
  .circle.bare {
    border-radius: 0;
    background: none;
  }
  vx-icon {
    --vx-icon-font-size-m: calc(0.75 * var(--size));
    color: inherit;
  }
  .bare vx-icon {
    --vx-icon-font-size-m: var(--size);
  }

  .lines {
    flex: 1;
    min-width: 0;
    max-width: var(--vx-user-identifier-max-width);
    margin-left: var(--vx-user-identifier-margin-left);
  }
  .lines > div {
    height: var(--vx-user-identifier-height);
    overflow: hidden;
    text-overflow: ellipsis;
    white-space: nowrap;
  }
  .name {
    font: var(--title-1);
    line-height: var(--vx-user-identifier-height);
  }
  .info {
    font: var(--body-2);
    line-height: var(--vx-user-identifier-height);
  }
  @media (width <= 64.0625rem) {
    :host([access-context]) .lines {
      display: none;
    }
  }

  ${forcedColors({ framed: '.circle:not(.bare)' })}
`;
