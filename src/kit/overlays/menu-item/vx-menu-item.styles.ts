import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

/** The width of the arrow and its margin. Nested chapters reach this far to the left. */
const arrow = css`calc(var(--vx-icon-size-s) + var(--vx-menu-item-chapter-arrow-margin-right))`;

export const styles = css`
  :host {
    display: block;
    box-sizing: border-box;
    width: 100%;
    outline: none;
    -webkit-tap-highlight-color: transparent;
  }
  :host([chapter]) {
    display: grid;
    grid-template-columns: auto minmax(0, 1fr);
    align-items: center;
  }

  .row {
    display: flex;
    align-items: center;
    box-sizing: border-box;
    width: var(--vx-menu-item-item-width);
    min-height: var(--vx-menu-item-item-height);
    padding: var(--vx-menu-item-item-padding);
    border-radius: 0.125rem;
    cursor: pointer;
    transition: background-color var(--hover-transition-time);
  }
  .menu-item-label {
    flex: 1;
    min-width: 0;
    overflow: hidden;
    text-overflow: ellipsis;
    white-space: nowrap;
    color: var(--text-primary);
    font: var(--body-1);
    line-height: var(--vx-menu-item-label-line-height);
    word-break: break-word;
    -webkit-user-select: none;
    user-select: none;
  }
  :host(:not([label-rows='1'])) .menu-item-label {
    white-space: normal;
  }
  :host(:not([label-rows='1'], [label-rows='auto'])) .menu-item-label {
    display: -webkit-box;
    -webkit-box-orient: vertical;
    -webkit-line-clamp: 2;
  }
  :host(:not([label-rows='1'])) .row {
    align-items: flex-start;
  }

  /* Icons and checkboxes that are taller than a line of text reach into the padding. */
  .icon,
  vx-checkbox {
    --vx-icon-font-size-m: var(--vx-menu-item-icon-size);
    flex: none;
    margin: calc((var(--vx-menu-item-label-line-height) - var(--vx-menu-item-icon-size)) / 2)
      var(--vx-menu-item-icon-right-margin)
      calc((var(--vx-menu-item-label-line-height) - var(--vx-menu-item-icon-size)) / 2) 0;
    pointer-events: none;
  }
  .icon:not([color]) {
    opacity: var(--opacity-3);
  }

  :host([active]) .row {
    margin: var(--vx-menu-item-item-margin-hover);
    padding: var(--vx-menu-item-item-padding-hover);
    background: rgba(var(--ui-1), var(--opacity-6));
  }
  :host(:not([active], [disabled], .touch-device)) .row:hover,
  :host(.hover:not([active], .touch-device)) .row,
  :host(:not([active], .touch-device)) .row.hover {
    margin: var(--vx-menu-item-item-margin-hover);
    padding: var(--vx-menu-item-item-padding-hover);
    background: rgba(var(--ui-1), var(--opacity-7));
  }
  :host(:focus-visible:not([chapter], [disabled], .touch-device)) .row,
  :host(.focus:not([chapter], .touch-device)) .row,
  .row.item-focused {
    margin: var(--vx-menu-item-item-margin-hover);
    padding: var(--vx-menu-item-item-padding-hover);
    outline: var(--focus-outline);
    outline-offset: -0.125rem;
  }
  :host([chapter]:focus-visible:not([disabled], .touch-device)),
  :host([chapter].focus:not(.touch-device)),
  :host([chapter].item-focused) {
    outline: var(--focus-outline);
    outline-offset: -0.125rem;
  }

  :host([disabled]) {
    pointer-events: none;
  }
  :host([disabled]) .menu-item-label {
    color: var(--text-disabled);
  }
  :host([disabled]) .icon {
    opacity: 0.2;
  }

  .arrow {
    margin-right: var(--vx-menu-item-chapter-arrow-margin-right);
    transition: transform 0.1s;
  }
  :host([expanded]) .arrow {
    transform: rotate(90deg);
  }
  .list {
    display: contents;
  }
  .items {
    display: none;
    grid-column: 1 / -1;
    flex-direction: column;
    height: 0;
    margin-left: var(--vx-menu-item-chapter-wrapper-margin-left);
    overflow: hidden;
    opacity: 0;
    visibility: hidden;
    pointer-events: none;
    transform: translateY(-0.5rem);
    transition:
      transform 0.1s,
      opacity 0.1s;
  }
  :host([chapter]) .items {
    display: flex;
  }
  :host([expanded]) .items {
    height: auto;
    overflow: visible;
    opacity: 1;
    /* Not "visible", which would show it to the keyboard in a closed drawer. */
    visibility: inherit;
    pointer-events: auto;
    transform: none;
  }
  .items::slotted(vx-menu-item[chapter]) {
    width: calc(100% + ${arrow});
    margin-left: calc(-1 * ${arrow});
  }

  :host(.chapter-sibling:not([chapter])) .row {
    margin-left: var(--vx-menu-item-chapter-sibling-margin-left);
  }
  :host(.chapter-sibling[active]:not([chapter])) .row,
  :host(.chapter-sibling:is(.hover, .focus, :focus-visible):not([chapter], .touch-device)) .row,
  :host(.chapter-sibling:not([chapter], .touch-device)) .row:is(:hover, .hover, .item-focused) {
    margin-left: var(--vx-menu-item-chapter-sibling-margin-left-hover);
  }

  :host([vertical-alignment]) .row {
    flex-direction: column;
    padding: var(--vx-menu-item-vertical-item-padding);
  }
  :host([vertical-alignment]) .menu-item-label {
    flex: none;
    max-width: 100%;
    text-align: center;
  }
  :host([vertical-alignment]) :is(.icon, vx-checkbox) {
    margin: var(--vx-menu-item-vertical-icon-margin);
  }

  ::slotted([slot='functions']) {
    flex: none;
    margin-left: var(--vx-menu-item-functions-slot-margin);
  }

  ${forcedColors({
    framed: ':host(.hover) .row',
    marked: ':host([active]) .row',
    muted: ':host([disabled]) .menu-item-label',
  })}
`;
