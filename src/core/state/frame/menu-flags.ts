import { signal } from '@angular/core';

/** Which entry, tab or page of the frame is active. */
const initialFlags = {
  dashboardMenu: false,
  ovelPreorderMenu: false,
  /** Also chooses between the two access bars of the notifications. */
  serviceRequestMenu: false,
  appsSpecialistMenu: false,
  /** Any page of the manage-process area; the next ones say which. */
  manageProcessMenu: false,
  manageUsersMenu: false,
  manageOrderFormsMenu: false,
  manageTagsMenu: false,
  manageProcedureMenu: false,
  manageVendorOrganizationProfileMenu: false,
  editVendorOrganization: false,
  raiseServiceRequestMenu: false,
  editMyProfileMenu: false,
  reportsMenuAdmin: false,
  addNewProcedureMenu: false,
  /** The user's own profile is being edited. */
  profileMenu: false,
  settingsMenu: false,
  myOrdersMenu: false,
  allMenu: false,
  requestedMenu: false,
  assignedMenu: false,
  orderDetailOption: false,
  visualizeUsers: false,
  updateLocation: false,
  showNavBar: true,
  showNewUserSettings: false,
  notifications: false,
  reminders: false,
  requesterNotificationSettings: false,
  manageOvelPreOrderFormMenu: false,
  myServicesMenu: false,
};

export type MenuFlags = typeof initialFlags;
export type MenuFlag = keyof MenuFlags;

export const menuFlags = Object.keys(initialFlags) as MenuFlag[];

/** The flags as plain fields to read and write, whose changes templates see. */
export const ObservedMenuFlags = class {
  constructor() {
    for (const name of menuFlags) {
      const flag = signal(initialFlags[name]);
      Object.defineProperty(this, name, { get: flag, set: (value: boolean) => flag.set(value), enumerable: true });
    }
  }
} as new () => MenuFlags;
