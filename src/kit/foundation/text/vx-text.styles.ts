import { css, unsafeCSS } from 'lit';

const lineHeights = {
  'super-header': 'super-header',
  'header-1': 'header',
  'header-2': 'header',
  'title-1': 'title1',
  'title-2': 'title2',
  'body-1': 'body1',
  'body-2': 'body2',
};

const sizes = Object.entries(lineHeights).map(
  ([size, height]) => `
  :host([size='${size}']) {
    font: var(--${size});
    line-height: var(--vx-text-${height}-line-height);
  }`,
);

export const styles = css`
  :host {
    display: block;
    box-sizing: border-box;
    width: 100%;
    font-size: 0.875rem;
    transition: color var(--transition-time);
  }

  /* Deprecated: each size used to be an attribute of its own. */
  :host([body-2]) {
    font: var(--body-2);
    line-height: var(--vx-text-body2-line-height);
  }
  :host([body-1]) {
    font: var(--body-1);
  }
  :host([title-2]) {
    font: var(--title-2);
  }
  :host([title-1]) {
    font: var(--title-1);
  }
  :host([header]) {
    font: var(--header-2);
  }
  :host([super-header]) {
    font: var(--super-header);
    line-height: var(--vx-text-super-header-line-height);
  }
  ${unsafeCSS(sizes.join(''))}

  :host([color='primary']) {
    color: var(--text-primary);
  }
  :host([color='secondary']) {
    color: var(--text-secondary);
  }
  :host([disabled]) {
    color: var(--text-disabled);
    pointer-events: none;
  }

  a,
  ::slotted(a) {
    color: inherit;
    transition: color var(--hover-transition-time);
  }
  a {
    text-decoration-color: rgba(var(--ui-1), var(--opacity-5));
    text-underline-offset: 0.1875rem;
  }
  a:focus-visible {
    outline: var(--focus-outline);
  }
  ::slotted(a:hover),
  :host(:not([disabled], .touch-device):hover) a {
    color: var(--text-highlight);
  }
`;
