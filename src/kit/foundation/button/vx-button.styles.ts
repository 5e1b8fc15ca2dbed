import { css } from 'lit';

export const styles = css`
  :host {
    position: relative;
    display: inline-flex;
    flex: none;
    box-sizing: border-box;
    align-items: center;
    justify-content: center;
    height: var(--vx-button-button-height);
    min-width: var(--vx-button-width-s);
    max-width: var(--vx-button-width-l);
    padding: 0 var(--vx-button-label-padding);
    border-radius: calc(var(--vx-button-button-height) / 2);
    outline: none;
    color: var(--text-primary);
    font: var(--title-1);
    line-height: 1.5;
    white-space: nowrap;
    vertical-align: middle;
    cursor: pointer;
    user-select: none;
    -webkit-tap-highlight-color: transparent;
    transition:
      background-color var(--hover-transition-time),
      box-shadow var(--hover-transition-time);
  }
  span {
    overflow: hidden;
    text-overflow: ellipsis;
  }
  vx-icon {
    color: inherit;
    pointer-events: none;
  }

  :host([size='s']) {
    width: var(--vx-button-width-s);
  }
  :host([size='m']) {
    width: var(--vx-button-width-m);
  }
  :host([size='l']) {
    width: var(--vx-button-width-l);
  }
  :host([size='max-content']) {
    width: max-content;
    max-width: 100%;
  }
  :host([size='full-width']) {
    width: 100% !important; /* also where a page or grid sizes its children */
    max-width: none;
  }

  :host([icon][icon-position]) {
    gap: var(--vx-button-icon-gap);
  }
  :host([icon][icon-position]:not([label=''])) {
    padding: var(--vx-button-icon-label-padding);
  }
  :host([icon]:not([icon-position])) {
    width: var(--vx-button-icon-button-size);
    min-width: 0;
    height: var(--vx-button-icon-button-size);
    padding: var(--vx-button-icon-button-padding);
    border-radius: 50%;
  }

  :host([color='primary']) {
    background: rgb(var(--ui-2));
    color: var(--text-white);
  }
  :host([color='secondary']) {
    background: rgba(var(--ui-1), var(--opacity-6));
  }
  :host([color='tertiary']:not([icon]:not([icon-position]))) {
    box-shadow: inset 0 0 0 0.0625rem rgba(var(--ui-1), var(--opacity-5));
  }
  :host([color='tertiary'][icon]:not([icon-position])) vx-icon {
    opacity: var(--opacity-3);
  }

  :host([color='primary']:not(.touch-device):hover) {
    background: rgb(var(--ui-3));
  }
  :host([color='secondary']:not(.touch-device):hover) {
    background: linear-gradient(rgba(var(--ui-1), var(--opacity-7)) 0 0), rgba(var(--ui-1), var(--opacity-6));
  }
  :host([color='tertiary']:not([icon]:not([icon-position]), .touch-device):hover) {
    background: rgba(var(--ui-1), var(--opacity-7));
    box-shadow: inset 0 0 0 0.0625rem rgba(var(--ui-1), var(--opacity-4));
  }
  :host([color='tertiary'][icon]:not([icon-position], .touch-device):hover) vx-icon {
    opacity: var(--opacity-2);
  }

  :host([color='primary']:active) {
    background: rgb(var(--ui-4));
  }
  :host([color='secondary']:active) {
    background: rgba(var(--ui-1), var(--opacity-7));
  }
  :host([color='tertiary']:not([icon]:not([icon-position])):active) {
    background: rgba(var(--ui-1), var(--opacity-6));
  }

  :host(.item-focused) {
    outline: var(--focus-outline);
    outline-offset: -0.125rem;
  }
  :host([color='primary'].item-focused) {
    box-shadow: inset 0 0 0 0.25rem #fff;
  }

  :host([disabled]) {
    cursor: not-allowed;
  }
  :host([disabled]) vx-icon {
    opacity: 1;
  }
  :host([disabled][color='primary']) {
    background: rgba(var(--ui-2), var(--opacity-5));
    color: rgba(255, 255, 255, 0.9);
  }
  :host([disabled][color='secondary']) {
    background: rgba(var(--ui-1), var(--opacity-7));
    color: var(--text-disabled);
  }
  :host([disabled][color='tertiary']) {
    background: none;
    color: var(--text-disabled);
  }
  :host([disabled][color='tertiary']:not([icon]:not([icon-position]))) {
    box-shadow: inset 0 0 0 0.0625rem rgba(var(--ui-1), var(--opacity-6));
  }
`;
