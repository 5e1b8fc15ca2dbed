import { KitFormControl } from './kit-form-control';
import { VxAccessBarProxy } from './vx-access-bar-proxy';
import { VxAccordionProxy } from './vx-accordion-proxy';
import { VxBadgeProxy } from './vx-badge-proxy';
import { VxBreadcrumbItemProxy } from './vx-breadcrumb-item-proxy';
import { VxBreadcrumbsProxy } from './vx-breadcrumbs-proxy';
import { VxButtonProxy } from './vx-button-proxy';
import { VxCardProxy } from './vx-card-proxy';
import { VxCheckboxProxy } from './vx-checkbox-proxy';
import { VxDatepickerProxy } from './vx-datepicker-proxy';
import { VxDividerProxy } from './vx-divider-proxy';
import { VxDrawerProxy } from './vx-drawer-proxy';
import { VxDropdownProxy } from './vx-dropdown-proxy';
import { VxEmptyStateProxy } from './vx-empty-state-proxy';
import { VxGridProxy } from './vx-grid-proxy';
import { VxHomeCardProxy } from './vx-home-card-proxy';
import { VxHomeScreenProxy } from './vx-home-screen-proxy';
import { VxIconProxy } from './vx-icon-proxy';
import { VxImageSegmentProxy } from './vx-image-segment-proxy';
import { VxImageTextProxy } from './vx-image-text-proxy';
import { VxInputNumberProxy } from './vx-input-number-proxy';
import { VxInputTextProxy } from './vx-input-text-proxy';
import { VxMenuItemProxy } from './vx-menu-item-proxy';
import { VxModalProxy } from './vx-modal-proxy';
import { VxNavBarProxy } from './vx-nav-bar-proxy';
import { VxNotificationItemProxy } from './vx-notification-item-proxy';
import { VxNotificationsProxy } from './vx-notifications-proxy';
import { VxPageProxy } from './vx-page-proxy';
import { VxPaginationProxy } from './vx-pagination-proxy';
import { VxPaneProxy } from './vx-pane-proxy';
import { VxPopoverProxy } from './vx-popover-proxy';
import { VxProgressProxy } from './vx-progress-proxy';
import { VxProgressRadialProxy } from './vx-progress-radial-proxy';
import { VxRadioButtonProxy } from './vx-radio-button-proxy';
import { VxRadioGroupProxy } from './vx-radio-group-proxy';
import { VxSearchProxy } from './vx-search-proxy';
import { VxSpinnerProxy } from './vx-spinner-proxy';
import { VxSplashScreenProxy } from './vx-splash-screen-proxy';
import { VxSwitchItemProxy } from './vx-switch-item-proxy';
import { VxSwitchProxy } from './vx-switch-proxy';
import { VxTabItemProxy } from './vx-tab-item-proxy';
import { VxTableCellProxy } from './vx-table-cell-proxy';
import { VxTableHeadProxy } from './vx-table-head-proxy';
import { VxTableProxy } from './vx-table-proxy';
import { VxTableRowProxy } from './vx-table-row-proxy';
import { VxTabsProxy } from './vx-tabs-proxy';
import { VxTagProxy } from './vx-tag-proxy';
import { VxTextProxy } from './vx-text-proxy';
import { VxTimepickerProxy } from './vx-timepicker-proxy';
import { VxToggleProxy } from './vx-toggle-proxy';
import { VxToolbarProxy } from './vx-toolbar-proxy';
import { VxTooltipProxy } from './vx-tooltip-proxy';
import { VxUserIdentifierProxy } from './vx-user-identifier-proxy';
import { VxValueIndicatorProxy } from './vx-value-indicator-proxy';
import { VxWrapperProxy } from './vx-wrapper-proxy';

/** The bindings of all kit elements, for the `imports` of a component. */
export const kitElements = [
  KitFormControl,
  VxAccessBarProxy,
  VxAccordionProxy,
  VxBadgeProxy,
  VxBreadcrumbItemProxy,
  VxBreadcrumbsProxy,
  VxButtonProxy,
  VxCardProxy,
  VxCheckboxProxy,
  VxDatepickerProxy,
  VxDividerProxy,
  VxDrawerProxy,
  VxDropdownProxy,
  VxEmptyStateProxy,
  VxGridProxy,
  VxHomeCardProxy,
  VxHomeScreenProxy,
  VxIconProxy,
  VxImageSegmentProxy,
  VxImageTextProxy,
  VxInputNumberProxy,
  VxInputTextProxy,
  VxMenuItemProxy,
  VxModalProxy,
  VxNavBarProxy,
  VxNotificationItemProxy,
  VxNotificationsProxy,
  VxPageProxy,
  VxPaginationProxy,
  VxPaneProxy,
  VxPopoverProxy,
  VxProgressProxy,
  VxProgressRadialProxy,
  VxRadioButtonProxy,
  VxRadioGroupProxy,
  VxSearchProxy,
  VxSpinnerProxy,
  VxSplashScreenProxy,
  VxSwitchItemProxy,
  VxSwitchProxy,
  VxTabItemProxy,
  VxTableCellProxy,
  VxTableHeadProxy,
  VxTableProxy,
  VxTableRowProxy,
  VxTabsProxy,
  VxTagProxy,
  VxTextProxy,
  VxTimepickerProxy,
  VxToggleProxy,
  VxToolbarProxy,
  VxTooltipProxy,
  VxUserIdentifierProxy,
  VxValueIndicatorProxy,
  VxWrapperProxy,
] as const;
