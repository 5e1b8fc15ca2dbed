import { VxBadgeProxy } from './vx-badge-proxy';
import { VxButtonProxy } from './vx-button-proxy';
import { VxIconProxy } from './vx-icon-proxy';
import { VxMenuItemProxy } from './vx-menu-item-proxy';
import { VxModalProxy } from './vx-modal-proxy';
import { VxSwitchItemProxy } from './vx-switch-item-proxy';
import { VxSwitchProxy } from './vx-switch-proxy';
import { VxTagProxy } from './vx-tag-proxy';
import { VxToggleProxy } from './vx-toggle-proxy';
import { VxTooltipProxy } from './vx-tooltip-proxy';

export {
  VxBadgeProxy,
  VxButtonProxy,
  VxIconProxy,
  VxMenuItemProxy,
  VxModalProxy,
  VxSwitchItemProxy,
  VxSwitchProxy,
  VxTagProxy,
  VxToggleProxy,
  VxTooltipProxy,
};

/** The bindings of all kit elements, for the `imports` of a component. */
export const UiKitModule = [
  VxBadgeProxy,
  VxButtonProxy,
  VxIconProxy,
  VxMenuItemProxy,
  VxModalProxy,
  VxSwitchItemProxy,
  VxSwitchProxy,
  VxTagProxy,
  VxToggleProxy,
  VxTooltipProxy,
] as const;
