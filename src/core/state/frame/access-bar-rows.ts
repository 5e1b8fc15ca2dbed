import { AppConstants } from '../../records/app-constants';
import { type AccessBar, AccessBarIcon } from './access-bar';
import type { MenuFlag, MenuFlags } from './menu-flags';

/** What a page makes of the bar. Whatever a row does not name stays as the former bar had it. */
interface Row {
  /** All of these are set. */
  flags: MenuFlag[];
  isPhone?: boolean;
  title: string;
  left: Partial<AccessBarIcon>;
  right?: Partial<AccessBarIcon>;
  right2?: AccessBarIcon;
  hideRightIcon?: boolean;
}

const icon = (id: string, iconName: string, isDisabled = false): AccessBarIcon => ({ id, iconName, isDisabled });

const menu = icon('menuIcon', 'menu');
const back = icon('goBack', 'arrow-left');
const cancel = icon('profileCancel', 'cancel');
const submit = icon('profileSubmit', 'checkmark');
const add = icon('addIconEnroll', 'plus');
/** The pages that create in themselves. */
const nothingToAdd = { right: icon('addIconEnroll', 'plus', true), hideRightIcon: true };
const notifications = icon('notifications-list', 'notification-center');
const settings = icon('notification-settings', 'settings');

/** The first row whose conditions hold counts. */
const rows: Row[] = [
  { flags: ['myOrdersMenu'], title: 'MY ORDERS', left: menu, right: icon('addIcon', 'plus') },
  {
    flags: ['raiseServiceRequestMenu'],
    title: 'Create Order',
    left: { id: 'cancelIcon', iconName: 'cancel' },
    right: { id: '', iconName: '' },
  },
  { flags: ['editMyProfileMenu'], title: 'PROFILE', left: back, right: icon('editIcon', 'edit') },
  { flags: ['profileMenu'], title: 'PROFILE', left: cancel, right: submit },
  { flags: ['orderDetailOption'], title: 'My Order', left: { id: 'cancelIcon', iconName: 'cancel' }, right: settings },

  {
    flags: ['notifications', 'serviceRequestMenu'],
    title: 'NOTIFICATIONS',
    left: back,
    right: icon('clearAllNotifications', 'reset'),
    right2: settings,
  },
  { flags: ['notifications'], title: 'NOTIFICATIONS', left: back, right: icon('notification', 'edit') },

  { flags: ['manageProcessMenu', 'addNewProcedureMenu'], title: 'MANAGE PROCEDURES', left: cancel, right: submit },
  { flags: ['manageProcessMenu', 'manageUsersMenu'], title: 'MANAGE USERS', left: menu, right: add },
  { flags: ['manageProcessMenu', 'manageOrderFormsMenu'], title: 'MANAGE ORDERS', left: menu, ...nothingToAdd },
  { flags: ['manageProcessMenu', 'manageTagsMenu'], title: 'MANAGE TAGS', left: menu, ...nothingToAdd },
  {
    flags: ['manageProcessMenu', 'manageVendorOrganizationProfileMenu', 'editVendorOrganization'],
    title: 'MANAGE',
    left: icon('vendorCancel', 'cancel'),
    right: icon('vendorSubmit', 'checkmark'),
  },
  {
    flags: ['manageProcessMenu', 'manageVendorOrganizationProfileMenu', 'showNewUserSettings'],
    title: 'ORGANIZATION SETTINGS',
    left: icon('cancel-organization-settings', 'arrow-left'),
    right: { isDisabled: true },
    hideRightIcon: true,
  },
  {
    flags: ['manageProcessMenu', 'manageVendorOrganizationProfileMenu'],
    title: 'MANAGE VENDOR ORGANIZATION',
    left: back,
    right: icon('editVendorIcon', 'edit'),
  },
  { flags: ['manageProcessMenu'], isPhone: true, title: 'MANAGE', left: menu, ...nothingToAdd },
  { flags: ['manageProcessMenu'], title: 'MANAGE', left: menu, right: notifications },

  { flags: ['serviceRequestMenu'], title: 'SERVICE REQUESTS', left: menu, right: notifications },
  { flags: ['updateLocation'], title: 'LOCATION', left: back, hideRightIcon: true },

  {
    flags: ['settingsMenu', 'reminders'],
    title: 'CONFIGURE REMINDERS',
    left: back,
    right: { isDisabled: true },
    hideRightIcon: true,
  },
  {
    flags: ['settingsMenu', 'requesterNotificationSettings'],
    title: 'NOTIFICATIONS SETTINGS',
    left: back,
    right: icon('reset-settings-action', 'reset'),
  },
  { flags: ['settingsMenu'], title: 'SETTINGS', left: back, right: { isDisabled: true }, hideRightIcon: true },

  { flags: ['reportsMenuAdmin'], title: 'Reports', left: menu, right: notifications },
  { flags: [], title: 'ORVANTA', left: menu, right: notifications },
];

/** The phone's access bar for the active page; `width` is the window's. */
export function nextAccessBar(flags: MenuFlags, width: number, former: AccessBar): AccessBar {
  const isPhone = width < AppConstants.SCREENSIZE_MOBILE;
  const row = rows.find((each) => each.flags.every((flag) => flags[flag]) && (!each.isPhone || isPhone));
  if (!row) return former;
  return {
    title: row.title,
    leftIcon: { ...new AccessBarIcon(), ...former.leftIcon, ...row.left },
    rightIcon: { ...new AccessBarIcon(), ...former.rightIcon, ...row.right },
    rightIcon2: row.right2 ? { ...row.right2 } : null,
    hideRightIcon: row.hideRightIcon ?? false,
  };
}
