import { css } from 'lit';
import { forcedColors } from '../forced-colors';

export const styles = css`
  :host {
    display: inline-block;
    box-sizing: border-box;
    flex: none;
    height: var(--vx-badge-height);
    min-width: var(--vx-badge-min-width);
    max-width: var(--vx-badge-max-width);
    padding: 0 0.25rem;
    border-radius: var(--vx-badge-font-size);
    overflow: hidden;
    background: rgb(var(--ui-0));
    color: var(--text-white);
    font: var(--title-2);
    font-size: var(--vx-badge-font-size);
    line-height: var(--vx-badge-height);
    text-align: center;
    text-overflow: ellipsis;
    white-space: nowrap;
  }

  :host(:not([label], [type='error'], [type='warning'], [type='success'])),
  :host([label='']:not([type='error'], [type='warning'], [type='success'])) {
    width: var(--vx-badge-no-label-size);
    min-width: 0;
    height: var(--vx-badge-no-label-size);
    padding: 0;
  }

  vx-icon {
    --vx-icon-font-size-xs: var(--vx-badge-icon-font-size);
    vertical-align: top;
  }

  :host([type='error']) {
    --vx-badge-functional: rgb(var(--functional-red));
  }
  :host([type='warning']) {
    --vx-badge-functional: rgb(var(--functional-yellow));
  }
  :host([type='success']) {
    --vx-badge-functional: rgb(var(--functional-green));
  }

  :host(:is([type='error'], [type='warning'], [type='success']):not([label])) {
    padding: 0;
    background: none;
  }

  :host([show-label]:is([type='error'], [type='warning'], [type='success'])) {
    display: inline-flex;
    align-items: center;
    gap: 0.25rem;
    padding: 0 0.25rem;
    background: var(--vx-badge-functional);
  }
  :host([show-label][type='warning']) {
    color: #000;
  }
  span {
    overflow: hidden;
    text-overflow: ellipsis;
  }

  :host([disabled]:not([type])) {
    background: rgba(var(--ui-0), var(--opacity-5));
    color: rgba(255, 255, 255, 0.9);
  }
  :host([disabled][type]) {
    opacity: 0.2;
  }

  ${forcedColors({ framed: ':host([show-label][type])', chosen: ':host(:not([type]))' })}
`;
