import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    --height: var(--vx-tab-item-normal-height);
    --padding: var(--vx-tab-item-tab-item-padding);
    position: relative;
    display: flex;
    flex: 1 0 auto;
    box-sizing: border-box;
    min-width: var(--vx-tab-item-tab-min-width);
    max-width: var(--vx-tab-item-tab-max-width);
    height: var(--height);
    border-block: 0.125rem solid transparent; /* the line of the active item, and as much above it */
    outline: none;
    color: var(--text-secondary);
    font: var(--title-1);
    line-height: var(--vx-tab-item-text-line-height);
    cursor: pointer;
    scroll-snap-align: start;
    -webkit-user-select: none;
    user-select: none;
    -webkit-tap-highlight-color: transparent;
    transition: border-color var(--transition-time);
  }
  :host([condensed]:not([collapsed])) {
    --height: var(--vx-tab-item-condensed-height);
  }
  :host([access-context]:not([condensed], [collapsed])) {
    --height: var(--vx-tab-item-access-bar-height);
  }
  :host(:not([label])) {
    min-width: var(--vx-tab-item-min-width-tab);
  }
  :host([size='l']) {
    max-width: var(--vx-tab-item-tab-l-max-width);
  }

  .content {
    display: flex;
    flex: 1;
    align-items: center;
    justify-content: center;
    box-sizing: border-box;
    min-width: 0;
    padding: var(--padding);
    color: inherit;
    text-decoration: none;
  }
  .text {
    min-width: 0;
    text-align: center;
  }
  .text > span {
    display: block;
    overflow: hidden;
    text-overflow: ellipsis;
    white-space: nowrap;
    transition: color var(--hover-transition-time);
  }
  vx-icon {
    color: inherit;
  }
  vx-badge {
    flex: none;
    margin-left: var(--vx-tab-item-badge-margin);
  }

  :host(:not(.touch-device):hover),
  :host([active]) {
    color: var(--text-primary);
  }
  :host([active]) {
    border-bottom-color: rgb(var(--ui-2));
  }
  :host([disabled]) {
    color: var(--text-disabled);
    pointer-events: none;
  }
  :host(.item-focused) {
    outline: var(--focus-outline);
    outline-offset: -0.125rem;
  }
  /* The focus ring does not cover the line of the active item. */
  :host([active].item-focused:not([collapsed])) {
    outline: none;
  }
  :host([active].item-focused:not([collapsed]))::after {
    content: '';
    position: absolute;
    inset: -0.125rem 0 0;
    pointer-events: none;
    box-shadow:
      inset 0 0.125rem var(--focus-color),
      inset 0.125rem 0 var(--focus-color),
      inset -0.125rem 0 var(--focus-color);
  }

  /* icon, with the label below it */
  :host([icon]:not([patient], [collapsed])) {
    --padding: var(--vx-tab-item-icon-padding);
  }
  :host([icon]:not([patient], [collapsed])) .content {
    flex-direction: column;
  }
  :host([icon]:not([patient], [collapsed])) .text {
    max-width: 100%;
    font: var(--title-2);
    line-height: var(--vx-tab-item-label-line-height);
  }
  :host([icon]:not([patient], [collapsed])) vx-badge {
    position: absolute;
    top: 0.25rem;
    left: calc(50% + 0.25rem);
    margin: 0;
  }
  :host([icon]:not([patient], [collapsed])) .tab-close {
    position: absolute;
    top: 0.125rem;
    right: 0.125rem;
    margin: 0;
  }
  :host([footer-context]:not([patient], [collapsed])) {
    flex: 0 1 auto;
    width: var(--vx-tab-item-footer-width);
  }

  .tab-close {
    margin-left: var(--vx-tab-item-tab-close-margin);
  }

  /* a patient: icon and two lines */
  :host([patient]) {
    --padding: var(--vx-tab-item-patient-padding);
    flex: none;
    width: var(--vx-tab-item-patient-min-width);
    min-width: var(--vx-tab-item-patient-min-width);
  }
  :host([patient][active]) {
    width: auto;
    max-width: var(--vx-tab-item-patient-active-max-width);
  }
  :host([patient][active][size='l']) {
    max-width: var(--vx-tab-item-tab-l-max-width);
  }
  :host([patient]) .content {
    justify-content: flex-start;
  }
  :host([patient]) .content > vx-icon {
    margin-right: var(--vx-tab-item-patient-mg-right);
  }
  :host([patient]) .text {
    flex: 1;
    margin-right: var(--vx-tab-item-patient-text-margin-right);
    line-height: var(--vx-tab-item-pt-label-lh);
    text-align: left;
  }
  .info {
    font: var(--body-2);
    line-height: var(--vx-tab-item-pt-info-lh);
  }
  .patient-close {
    position: absolute;
    top: 0;
    right: var(--vx-tab-item-close-icon-right);
    opacity: 0;
    transition:
      top var(--transition-time),
      opacity var(--transition-time);
  }
  :host(:is(:hover, .touch-device)) .patient-close,
  .patient-close:focus {
    top: var(--vx-tab-item-close-icon-top);
    opacity: 1;
  }
  :host([disabled]) .patient-close,
  :host(:not([active])) ::slotted([slot='functions']) {
    display: none !important;
  }
  ::slotted([slot='functions']) {
    flex: none;
    width: 2rem;
    margin: 0 var(--vx-tab-item-slottedfn-mg-right) 0 var(--vx-tab-item-slottedfn-mg-left);
  }

  /* a row in the list of a collapsed strip */
  :host([collapsed]) {
    --height: var(--vx-tab-item-condensed-collapsed-input-height);
    --padding: 0 0.5rem;
    flex: none;
    width: 100%;
    min-width: 0;
    max-width: none;
    border: 0;
    line-height: var(--vx-tab-item-collapsed-label-line-height);
  }
  :host([collapsed]:is([icon], [patient])) {
    --height: 3rem;
  }
  :host([collapsed][access-context][icon]) {
    --height: var(--vx-tab-item-collapsed-icon-height);
  }
  :host([collapsed][patient][info]) {
    --height: var(--vx-tab-item-patient-collapsed-height);
  }
  :host([collapsed][condensed][icon]:is([access-context], :not([label], [href]))),
  :host([collapsed][condensed][access-context][patient][info]) {
    --height: var(--vx-tab-item-condensed-height);
  }
  :host([collapsed]) .content {
    justify-content: flex-start;
  }
  :host([collapsed]) .text {
    flex: 0 1 auto;
    font-weight: 500;
    text-align: left;
  }
  .name {
    font: var(--body-1);
    line-height: inherit;
  }
  :host([collapsed]) .content > vx-icon:first-child {
    margin-right: var(--vx-tab-item-tab-item-icon-margin);
  }
  :host([collapsed]) .tab-close {
    margin-left: auto;
  }
  :host([collapsed]:not([active], .touch-device):hover) {
    background: rgba(var(--ui-1), var(--opacity-7));
  }
  :host([collapsed][active]) {
    background: rgba(var(--ui-1), var(--opacity-6));
  }

  ${forcedColors({
    marked: ':host([collapsed][active])',
    focused: ':host([active].item-focused:not([collapsed]))',
    muted: ':host([disabled])',
    unlined: ':host, :host([disabled])',
  })}
  @media (forced-colors: active) {
    :host([active]:not([collapsed])) {
      border-bottom-color: SelectedItem !important;
    }
  }
`;
