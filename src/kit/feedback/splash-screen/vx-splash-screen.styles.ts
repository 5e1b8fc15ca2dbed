import { css } from 'lit';

export const styles = css`
  :host {
    position: absolute;
    z-index: 5;
    inset: 0;
    display: flex;
    align-items: center;
    justify-content: center;
    width: 100%;
    height: 100%;
    overflow: auto;
    background: rgba(0, 0, 0, 0.6);
    color: var(--text-primary);
  }

  /* A grid, so that the card's box fills a height that only the content and a minimum give. */
  vx-card {
    display: grid;
    grid-template: minmax(0, 1fr) / minmax(0, 1fr);
    width: 100%;
    height: 100%;
  }
  :host([modal]) vx-card {
    width: var(--vx-splash-screen-card-width);
    height: var(--vx-splash-screen-card-height);
    min-height: min(var(--vx-splash-screen-card-min-height), 100%);
    max-height: 100%;
  }
  .row {
    display: flex;
    flex: 1 0 auto;
    gap: 1rem;
  }
  .content {
    display: flex;
    flex: 1 1 0;
    flex-direction: column;
    min-width: 0;
  }
  :host([image]) .content {
    flex: none;
    width: var(--vx-splash-screen-content-width);
  }

  .logo {
    flex: none;
    align-self: flex-start;
    height: var(--vx-splash-screen-logo-height);
    padding: var(--vx-splash-screen-logo-padding);
  }
  .logo img {
    display: block;
    height: 100%;
  }
  @media (width <= 30rem) {
    .logo {
      align-self: center;
    }
  }

  .data {
    display: flex;
    flex: 1 0 auto;
    flex-direction: column;
    align-items: center;
    justify-content: center;
    box-sizing: border-box;
    width: var(--vx-splash-screen-data-wrapper-width);
    max-width: 100%;
    min-height: var(--vx-splash-screen-data-wrapper-min-height);
    margin: var(--vx-splash-screen-data-wrapper-margin);
  }
  .data ::slotted(*) {
    margin-bottom: var(--vx-splash-screen-data-wrapper-margin-bottom-slotted);
  }
  :host([progress]) .data ::slotted(*) {
    display: none !important;
  }

  .label {
    margin: var(--vx-splash-screen-label-margin-top) 0 var(--vx-splash-screen-label-margin-bottom);
    font-size: var(--vx-splash-screen-label-font-size);
    line-height: var(--vx-splash-screen-label-line-height);
    overflow-wrap: anywhere;
    text-align: center;
  }
  .line {
    margin: var(--vx-splash-screen-header-2-margin-top) 0 var(--vx-splash-screen-header-2-margin-bottom);
    overflow: hidden;
    line-height: var(--vx-splash-screen-header-2-line-height);
    text-align: center;
  }
  /* It stands close to the label, within the room that this has below it. */
  .label + .line {
    margin-top: calc(var(--vx-splash-screen-header-2-margin-top) - var(--vx-splash-screen-label-margin-bottom));
  }
  :host([label-alignment='left']) :is(.label, .line) {
    text-align: left;
  }
  .footer {
    display: flex;
    flex-wrap: wrap;
    align-items: center;
    justify-content: flex-end;
    width: 100%;
    margin: var(--vx-splash-screen-footer-wrapper-margin-top) 0 var(--vx-splash-screen-footer-wrapper-margin-bottom);
  }
  .footer ::slotted(vx-button) {
    margin-left: var(--vx-splash-screen-footer-wrapper-margin-left-slotted-items);
  }

  .info {
    display: grid;
    flex: none;
    align-content: end;
    min-height: var(--vx-splash-screen-footer-text-min-height);
    margin-top: var(--vx-splash-screen-footer-text-margin-top);
    overflow: hidden;
    text-align: var(--vx-splash-screen-info-align);
  }
  .info ::slotted(:not(:nth-last-child(1 of [slot='info']))) {
    margin-bottom: var(--vx-splash-screen-footer-text-slotted-margin-bottom);
  }

  .image {
    display: var(--vx-splash-screen-image-display);
    flex: 1 1 0;
    margin: var(--vx-splash-screen-image-margin);
    border-radius: var(--vx-splash-screen-image-border-radius);
    background: center / cover no-repeat;
  }

  /* A card that fills the window has no corners. */
  :host(:not([modal])) {
    background: var(--base-3);
  }
  :host(:not([modal])) .image {
    border-radius: 0;
  }
`;
