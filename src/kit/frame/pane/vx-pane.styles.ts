import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    --line: rgba(var(--ui-1), var(--opacity-6));
    position: relative;
    z-index: 2;
    display: block;
    flex: none;
    background: var(--base-2);
    color: var(--text-primary);
  }
  .wrapper {
    position: relative;
    box-sizing: border-box;
    width: var(--vx-pane-wrapper-width);
    height: 100%;
    box-shadow: inset -0.0625rem 0 var(--line);
    transition: width var(--transition-time);
  }
  :host([slot='right']) .wrapper {
    box-shadow: inset 0.0625rem 0 var(--line);
  }
  :host([size='condensed']) .wrapper {
    width: var(--vx-pane-condensed-width);
  }
  :host([size='collapsed']) .wrapper {
    width: 0;
  }
  :host(:is([resizable], [size='resizable'])) .wrapper {
    transition: none;
  }

  /* The content shows only after the pane has reached its width, but hides at once. */
  .content,
  .condensed {
    box-sizing: border-box;
    height: 100%;
    overflow: hidden;
    opacity: 0;
    visibility: hidden;
  }
  .content.shown,
  .condensed.shown {
    opacity: 1;
    visibility: inherit;
    transition: opacity var(--transition-time) var(--transition-time);
  }
  :host(:is([resizable], [size='resizable'])) .shown {
    transition: none;
  }
  .content {
    display: flex;
    flex-direction: column;
  }
  .content:not(.shown) {
    width: 0;
    height: 0;
  }

  .header {
    display: flex;
    flex: none;
    padding: var(--vx-pane-wrapper-padding);
  }
  .header ::slotted(vx-tabs) {
    flex: 1;
    margin-top: -1rem;
  }
  .title {
    display: flex;
    flex: none;
    align-items: center;
    padding: var(--vx-pane-wrapper-padding);
  }
  .title vx-text {
    flex: 1;
    min-width: 0;
    overflow: hidden;
    text-overflow: ellipsis;
    white-space: nowrap;
  }
  .title ::slotted(*) {
    margin-left: var(--vx-pane-slot-child-margin-left);
  }
  .body {
    display: flex;
    flex: 1;
    flex-direction: column;
    min-height: 0;
    padding: var(--vx-pane-wrapper-padding);
    overflow: hidden auto;
    font: var(--body-1);
    line-height: var(--vx-pane-body-wrapper-line-height);
  }
  :is(.header:not([hidden]), .title) ~ .body {
    padding-top: 0;
  }
  .body:has(+ .footer:not([hidden])) {
    padding-bottom: 0;
  }
  .body ::slotted(*) {
    flex: none;
  }
  .body ::slotted(:not(vx-menu-item, :nth-last-child(1 of :not([slot])))),
  .condensed ::slotted(:not(vx-menu-item)) {
    margin-bottom: var(--vx-pane-body-wrapper-margin);
  }
  .footer {
    padding: var(--vx-pane-wrapper-padding);
  }
  .footer ::slotted(:is(vx-button, vx-icon)) {
    margin-left: var(--vx-pane-slot-child-margin-left);
  }

  .condensed {
    position: absolute;
    top: 0;
    left: 0;
    display: flex;
    flex-direction: column;
    align-items: center;
    width: var(--vx-pane-condensed-width);
    padding: var(--vx-pane-wrapper-padding);
  }
  .condensed.shown {
    overflow: hidden auto;
  }
  .condensed:not(.shown) {
    width: 0;
    height: 0;
    padding: 0;
  }

  .arrow {
    --shadow: 0.75rem;
    --vx-icon-size-m: var(--vx-pane-arrow-icon-size);
    --vx-icon-font-size-m: calc(0.75 * var(--vx-pane-arrow-icon-size));
    position: absolute;
    top: 50%;
    right: calc(var(--vx-pane-arrow-position) - var(--shadow));
    /* Room for the shadow on all sides but the pane's, where it is cut off. */
    padding: var(--shadow) var(--shadow) var(--shadow) 0;
    overflow: clip;
    pointer-events: none;
    transform: translateY(-50%);
  }
  .arrow > div {
    padding: var(--vx-pane-arrow-wrapper-padding);
    border-radius: var(--vx-pane-border-radius-left);
    background: var(--base-2);
    box-shadow: var(--shadow-navigation);
    pointer-events: auto;
  }
  :host([slot='right']) .arrow {
    right: auto;
    left: calc(var(--vx-pane-arrow-position) - var(--shadow));
    padding: var(--shadow) 0 var(--shadow) var(--shadow);
  }
  :host([slot='right']) .arrow > div {
    border-radius: var(--vx-pane-border-radius-right);
  }
  :host([arrow-position='top']) .arrow {
    top: calc(var(--vx-pane-arrow-placement-padding) - var(--shadow));
    transform: none;
  }
  :host([arrow-position='bottom']) .arrow {
    top: auto;
    bottom: calc(var(--vx-pane-arrow-placement-padding) - var(--shadow));
    transform: none;
  }
  .mirrored vx-icon {
    transform: scaleX(-1);
  }

  .handle {
    position: absolute;
    top: 0;
    right: 0;
    width: 0.125rem;
    height: 100%;
    cursor: ew-resize;
    touch-action: none;
  }
  :host([slot='right']) .handle {
    right: auto;
    left: 0;
  }
  /* Wider than it looks, so that a finger finds it. */
  .handle::before {
    content: '';
    position: absolute;
    inset: 0 -0.375rem;
  }
  .handle:hover,
  .wrapper[is-resize] .handle {
    background: rgb(var(--ui-2));
  }
  .wrapper[is-resize] {
    cursor: ew-resize;
    -webkit-user-select: none;
    user-select: none;
  }

  ${forcedColors({ framed: '.wrapper, .arrow > div' })}
`;
