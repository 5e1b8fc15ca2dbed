/** Route segments of the administrators' areas. */
export const AdminRoute = {
  REPORTS: 'reports',
  AUDIT_REPORTS: 'auditReports',
  USER_REPORTS: 'userreports',
  SERVICE_REQUEST_REPORTS: 'servicerequestreport',
  PREORDER: 'preorder',
  PREORDERS: 'preorders',
  SERVICEREQUEST: 'serviceRequest',
  LIST: 'list',
} as const;
/** The reports, each an address below that of their page. */
export const REPORT_ROUTES = [
  AdminRoute.AUDIT_REPORTS,
  AdminRoute.USER_REPORTS,
  AdminRoute.SERVICE_REQUEST_REPORTS,
  AdminRoute.PREORDER,
] as const;
export type AdminRoute = (typeof AdminRoute)[keyof typeof AdminRoute];

/** Route segments below "user/healthspecialist". */
export const HealthSpecialistRoute = {
  DEFAULT: '',
  WILDCARD: '**',
  DASHBOARD: 'dashboard',
  APPOINTMENTS: 'appointments',
  REQUESTS: 'requests',
  REQUESTS_DETAILS: 'requestDetails/:serviceRequestId',
  HELP: 'help',
  PROFILE: 'edit',
  LOCATION: 'UpdateLocation',
  AVAILABILITY_STATUS: 'Availability',
  UPDATE_AVAILABILITY: 'update-availability',
  SETTINGS: 'settings',
  NOTIFICATIONS: 'notifications',
  NOTIFICATION_SETTINGS: 'notification-settings',
  REQUEST_ROUTE: 'route',
  CONFIGURE_REMINDERS: 'reminders',
  SET_LOCATION: 'setLocation',
} as const;
export type HealthSpecialistRoute = (typeof HealthSpecialistRoute)[keyof typeof HealthSpecialistRoute];

/** Titles of the phone header. */
export const PageTitle = {
  DEFAULT: 'Orvanta',
  DASHBOARD: 'DASHBOARD',
  APPOINTMENTS: 'APPOINTMENTS',
  REQUESTS: 'REQUESTS',
  HELP: 'HELP',
  PROFILE: 'PROFILE',
  LOCATION: 'LOCATION',
  AVAILABILITY_STATUS: 'AVAILABILITY STATUS',
  SETTINGS: 'SETTINGS',
  UPDATE_AVAILABILITY: 'UPDATE AVAILABILITY',
  NOTIFICATIONS: 'NOTIFICATIONS',
  NOTIFICATION_SETTINGS: 'NOTIFICATION SETTINGS',
  REQUEST_ROUTE: 'ROUTE',
  CONFIGURE_REMINDERS: 'CONFIGURE REMINDERS',
  SET_LOCATION: 'SET LOCATION',
} as const;
export type PageTitle = (typeof PageTitle)[keyof typeof PageTitle];

/** The tabs of the settings page. */
export const SettingsTab = { NotificationSettings: 0, ConfigureReminders: 1 } as const;
export type SettingsTab = (typeof SettingsTab)[keyof typeof SettingsTab];
