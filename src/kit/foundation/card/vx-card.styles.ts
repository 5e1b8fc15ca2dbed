import { css } from 'lit';
import { forcedColors } from '../forced-colors';

export const styles = css`
  /* A column, so that the content also scrolls where the page sets only a greatest height. */
  :host {
    display: flex;
    flex-direction: column;
    outline: none;
  }
  .card {
    position: relative;
    display: flex;
    flex-direction: column;
    box-sizing: border-box;
    width: 100%;
    height: 100%;
    min-height: 0;
    border-radius: 0.125rem;
    background: var(--base-3);
    box-shadow: var(--shadow-raised);
    transition: box-shadow var(--hover-transition-time);
  }

  .image {
    display: flex;
    flex: none;
    align-items: center;
    justify-content: center;
    aspect-ratio: 16 / 9;
    background: rgba(var(--ui-1), var(--opacity-7)) center / cover no-repeat;
  }
  :host([image-contain]) .image {
    background-size: contain;
  }
  .image vx-icon {
    --vx-icon-font-size-l: 4rem;
    color: rgba(var(--ui-1), var(--opacity-5));
  }

  .title {
    display: flex;
    flex: none;
    align-items: center;
    padding: var(--vx-card-padding);
  }
  .image + .title {
    padding: var(--vx-card-image-icon-label-wrapper-padding);
  }
  .title:has(+ .header:not(.empty)) {
    padding-bottom: 0;
  }
  .picture {
    position: relative;
    display: flex;
    margin-right: var(--vx-card-icon-margin);
  }
  .picture vx-badge {
    position: absolute;
    top: 0.25rem;
    right: 0.25rem;
    transform: translate(50%, -50%);
  }
  .label {
    line-height: var(--vx-card-label-line-height);
  }
  :host([label-rows='auto']) .label {
    white-space: normal;
    overflow-wrap: anywhere;
  }
  .functions {
    gap: var(--vx-card-footer-margin-left-not-first-child);
  }

  .header:not(.empty) {
    flex: none;
    padding: var(--vx-card-header-footer-padding);
  }
  .header ::slotted(vx-tabs) {
    margin-top: -1rem;
  }

  .content {
    display: flex;
    flex: 1 1 auto;
    flex-direction: column;
    min-height: 0;
    padding: var(--vx-card-content-padding);
    overflow: auto;
  }
  .content.empty {
    flex-grow: 0;
    overflow: visible;
  }
  .content.empty-header:not(.empty) {
    padding-top: 1rem;
  }
  .content.empty-footer:not(.empty) {
    padding-bottom: 1rem;
  }
  .content ::slotted(:not(:nth-child(1 of :not([slot])), vx-menu-item)) {
    margin-top: var(--vx-card-footer-margin);
  }
  .content ::slotted(vx-menu-item) {
    margin-block: 0;
  }

  .footer:not(.empty) {
    gap: var(--vx-card-footer-margin) var(--vx-card-footer-margin-left-not-first-child);
    padding: var(--vx-card-header-footer-padding);
  }
  @media (pointer: coarse) {
    .content ::slotted(:not(:nth-child(1 of :not([slot])), vx-menu-item)) {
      margin-top: 1rem;
    }
    .functions,
    .footer:not(.empty) {
      gap: 1rem;
    }
  }

  :host([blue-outline]) .card::after {
    content: '';
    position: absolute;
    inset: 0;
    box-shadow: inset 0 0 0 0.125rem var(--focus-color);
    pointer-events: none;
  }

  .link {
    cursor: pointer;
  }
  .link:not(.with-image).empty-content {
    justify-content: center;
  }
  .link:not(.with-image).empty-content .title {
    flex-direction: column;
    text-align: center;
  }
  .link:not(.with-image).empty-content .picture {
    margin: 0 0 var(--vx-card-icon-margin);
  }
  .link:not(.with-image).empty-content .label {
    flex: none;
    max-width: 100%;
  }
  .link:not(.with-image) .footer:not(.empty) {
    flex-direction: column;
    justify-content: center;
  }
  .link:not(.with-image).empty-content .footer:not(.empty) {
    border-top: 0.0625rem solid rgba(var(--ui-1), var(--opacity-6));
  }
  :host(:not(.touch-device):hover) .link {
    background-image: linear-gradient(rgba(var(--ui-1), var(--opacity-7)) 0 0);
    box-shadow: var(--shadow-overlay);
  }
  :host(.item-focused) .link {
    outline: var(--focus-outline);
    outline-offset: -0.125rem;
  }
  :host([disabled][href]) {
    opacity: var(--opacity-4);
    pointer-events: none;
  }
  :host([disabled][href]) .label {
    color: var(--text-disabled);
  }

  ${forcedColors({ framed: '.card', focused: ':host([blue-outline]) .card' })}
`;
