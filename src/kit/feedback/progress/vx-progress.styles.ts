import { css, unsafeCSS } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

const rings = ['xs', 's', 'm', 'l', 'xl'].map(
  (size) => `
  :host([size='${size}']) .ring {
    --diameter: var(--vx-progress-radial-progress-height-${size});
    --thickness: var(--vx-progress-radial-progress-ring-width-${size});
  }`,
);

const ringLabels = Object.entries({ m: 1, l: 2, xl: 4 }).map(
  ([size, factor]) => `
  :host([size='${size}']) .ring vx-text {
    width: var(--vx-progress-radial-progress-label-width-${size});
    font-size: calc(${factor} * var(--font-size-title-1));
    line-height: calc(${factor} * var(--vx-text-title1-line-height));
  }`,
);

export const styles = css`
  :host {
    display: flex;
    flex-direction: column;
    width: 100%;
  }
  :host([radial]) {
    align-items: center;
    justify-content: center;
  }

  .header,
  .footer {
    display: flex;
    align-items: center;
    max-width: 100%;
  }
  .header {
    margin-bottom: var(--vx-progress-header-margin-bottom);
  }
  .header vx-text {
    line-height: var(--vx-progress-header-line-height);
  }
  .footer {
    width: 100%;
    margin-top: var(--vx-progress-header-margin-bottom);
  }
  .footer[has-function-icons] {
    margin-top: var(--vx-progress-footer-margin-top);
  }
  .footer vx-text {
    line-height: var(--vx-progress-info-line-height);
  }
  vx-text {
    overflow: hidden;
    text-overflow: ellipsis;
    white-space: nowrap;
  }
  :host(:not([radial])) vx-text {
    flex: 1;
    min-width: 0;
  }
  :host([header]) .label {
    flex: none !important;
    width: auto;
    max-width: 50%;
    margin-left: 0.5rem;
  }
  :host(:not([header])) .label,
  :host([radial]) vx-text {
    text-align: center;
  }
  :host([radial]) .header {
    margin-bottom: var(--vx-progress-radial-header-margin-bottom);
  }
  :host([radial]) .footer {
    margin-top: var(--vx-progress-radial-header-margin-bottom);
  }
  .footer vx-icon {
    margin-right: 0.5rem;
  }
  vx-icon[icon='error'] {
    --ui-7: 0, 0, 0; /* white would be lost on the yellow disk */
  }
  ::slotted(*) {
    flex: none;
    margin-left: 0.5rem;
  }

  .bar {
    width: 100%;
    height: var(--vx-progress-progress-bar-height);
    border-radius: calc(var(--vx-progress-progress-bar-height) / 2);
    overflow: hidden;
    background:
      linear-gradient(var(--progress-color) 0 0) 0 / max(0%, var(--progress-value)) 100% no-repeat,
      rgba(var(--ui-1), var(--opacity-6));
  }
  .bar[indeterminate] {
    background: rgba(var(--ui-1), var(--opacity-6));
  }
  .band {
    --length: var(--vx-progress-indeterminate-bar-length);
    width: calc(200% + var(--length));
    height: 100%;
    background: linear-gradient(var(--progress-color) 0 0) center / var(--length) 100% no-repeat;
    animation: sweep 2s linear infinite;
    will-change: transform;
  }
  /* The band stands in the middle of an element twice as long as the bar, so that both ends of its way are hidden. */
  @keyframes sweep {
    from {
      transform: translate3d(calc(-50% - var(--length) / 2), 0, 0);
    }
    to {
      transform: translate3d(0, 0, 0);
    }
  }

  ${unsafeCSS(rings.join(''))}
  .ring {
    position: relative;
    display: flex;
    flex: none;
    align-items: center;
    justify-content: center;
    box-sizing: border-box;
    width: var(--diameter);
    height: var(--diameter);
    border: var(--thickness) solid rgba(var(--ui-1), var(--opacity-6));
    border-radius: 50%;
  }
  .ring[hundred-value] {
    border-color: var(--progress-color);
  }
  .radius {
    position: absolute;
    top: 0;
    left: 0;
    width: calc(var(--diameter) / 2 - var(--thickness) / 2);
    visibility: hidden;
  }
  svg {
    position: absolute;
    inset: calc(-1 * var(--thickness));
    width: var(--diameter);
    height: var(--diameter);
    transform: rotate(-90deg);
  }
  .ring[indeterminate] svg {
    animation: turn 2s linear infinite;
  }
  @keyframes turn {
    from {
      transform: rotate(-90deg);
    }
    to {
      transform: rotate(270deg);
    }
  }
  circle {
    cx: calc(var(--diameter) / 2);
    cy: calc(var(--diameter) / 2);
    r: calc(var(--diameter) / 2 - var(--thickness) / 2);
    fill: none;
    stroke: var(--progress-color);
    stroke-width: var(--thickness);
    stroke-dasharray: calc(var(--progress-value) / 100 * var(--circle-circumference))
      calc((100 - var(--progress-value)) / 100 * var(--circle-circumference));
  }
  .ring vx-text {
    position: absolute;
  }
  ${unsafeCSS(ringLabels.join(''))}

  :host([overlay]) {
    --cover-clearing: 16rem 6rem;
    --cover-opacity: var(--opacity-3);
  }
  :host([overlay]) :is(.header, .bar, .footer) {
    width: 17.5rem;
  }

  ${forcedColors({ framed: '.bar' })}
  @media (forced-colors: active) {
    .bar {
      --progress-color: SelectedItem !important;
      outline-color: CanvasText;
      background-color: Canvas;
      forced-color-adjust: none;
    }
  }
`;
