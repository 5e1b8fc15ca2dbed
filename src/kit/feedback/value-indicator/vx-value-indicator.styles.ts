import { css, unsafeCSS } from 'lit';

const token = (size: string, name: string): string => `var(--vx-value-indicator-${size}-${name})`;

const sizes = ['l', 's'].map(
  (size) => `
  ${['value', 'unit', 'label']
    .map(
      (part) => `
  :host([size='${size}']) .${part} {
    font-size: ${token(size, `${part}-font-size`)};
    line-height: ${token(size, `${part}-line-height`)};
  }`,
    )
    .join('')}
  :host([size='${size}']) .unit {
    padding-top: ${token(size, 'unit-padding-top')};
  }
  :host([size='${size}']) .icon {
    --vx-icon-size-m: ${token(size, 'icon-size-m')};
    --vx-icon-font-size-m: ${token(size, 'icon-font-size-m')};
    margin-right: ${token(size, 'icon-margin-right')};
  }`,
);

export const styles = css`
  :host {
    display: flex;
    flex-direction: column;
    box-sizing: border-box;
    min-width: 0;
    max-width: 100%;
    color: var(--text-primary);
  }
  .row {
    display: flex;
    align-items: center;
    max-width: 100%;
  }
  vx-text {
    width: auto;
    min-width: 0;
    max-width: 100%;
    overflow: hidden;
    text-overflow: ellipsis;
    white-space: nowrap;
  }
  .unit,
  .status {
    margin-left: 0.25rem;
  }
  .label,
  .footer {
    margin-top: 0.25rem;
  }
  .footer {
    display: flex;
  }
  ${unsafeCSS(sizes.join(''))}

  :host([size='l']) {
    align-items: center;
    padding: 0.5rem;
  }
  :host([size='s']) {
    align-items: flex-start;
  }
  :host([size='s']) .status {
    --vx-icon-size-m: var(--vx-value-indicator-s-status-size-m);
    --vx-icon-font-size-m: var(--vx-value-indicator-s-status-font-size-m);
  }
`;
