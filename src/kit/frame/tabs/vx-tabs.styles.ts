import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    position: relative;
    display: flex;
    box-sizing: border-box;
    min-width: 0;
    max-width: 100%;
    box-shadow: inset 0 -0.0625rem rgba(var(--ui-1), var(--opacity-6));
    outline: none;
    color: var(--text-primary);
  }
  :host(:is([access-context], [nav-context], [footer-context])) {
    box-shadow: none;
  }
  :host(.item-focused) {
    outline: var(--focus-outline);
    outline-offset: -0.125rem;
  }

  .items-wrapper {
    flex: 0 1 auto;
    min-width: 0;
    overflow: auto hidden;
    scroll-behavior: smooth;
    scroll-snap-type: x proximity;
    scrollbar-width: none;
  }
  .items-scroll-wrapper {
    display: flex;
    justify-content: space-around;
    width: max-content;
    min-width: 100%;
  }
  :host([footer-context]) .items-scroll-wrapper {
    max-width: 100%;
  }
  .plain {
    display: flex;
    min-width: 0;
    padding: 0.0625rem 0;
  }

  .arrow {
    align-self: center;
    flex: none;
  }
  .hidden,
  :host([no-arrows]) .arrow {
    display: none;
  }

  .field {
    display: flex;
    align-items: center;
    box-sizing: border-box;
    min-width: 6.25rem;
    max-width: min(25.5rem, 100%);
    height: var(--vx-tab-item-collapsed-input-height);
    padding: 0 0.5rem;
    font: var(--body-1);
    line-height: var(--vx-tab-item-collapsed-label-line-height);
    cursor: pointer;
    -webkit-user-select: none;
    user-select: none;
  }
  :host([condensed]) .field {
    height: var(--vx-tab-item-condensed-patient-collapsed-input-height);
  }
  .field > :first-child:not(.text) {
    margin-right: 0.5rem;
  }
  .text {
    flex: 1;
    min-width: 0;
  }
  .text > div {
    overflow: hidden;
    text-overflow: ellipsis;
    white-space: nowrap;
  }
  :host([info]) .label {
    font: var(--title-1);
    line-height: var(--vx-tab-item-pt-label-lh);
  }
  .info {
    color: var(--text-secondary);
    font: var(--body-2);
    line-height: var(--vx-tab-item-pt-info-lh);
  }
  :host([condensed]) .info {
    display: none;
  }
  .expand {
    margin-left: 0.5rem;
    opacity: var(--opacity-3);
  }
  :host(:not(.no-hovermq)) .field:hover .expand {
    opacity: var(--opacity-2);
  }
  :host([active]) .expand {
    transform: rotate(180deg);
  }

  .list {
    position: absolute;
    z-index: 1;
    top: 100%;
    left: 0;
    display: none;
    min-width: 100%;
    max-height: var(--vx-tab-item-patient-popover-max-height);
    border-radius: 0.125rem;
    overflow: auto;
    background: var(--base-4);
    box-shadow: var(--shadow-overlay);
  }
  :host([active]) .list {
    display: block;
  }

  ${forcedColors({ framed: '.list' })}
`;
