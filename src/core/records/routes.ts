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

/** Route segments below "user/healthspecialist". */
export const HealthSpecialistRoute = {
  WILDCARD: '**',
  DASHBOARD: 'dashboard',
  APPOINTMENTS: 'appointments',
  REQUESTS: 'requests',
  REQUESTS_DETAILS: 'requestDetails/:serviceRequestId',
  PROFILE: 'edit',
  AVAILABILITY_STATUS: 'Availability',
  UPDATE_AVAILABILITY: 'update-availability',
  SETTINGS: 'settings',
  NOTIFICATIONS: 'notifications',
  NOTIFICATION_SETTINGS: 'notification-settings',
  CONFIGURE_REMINDERS: 'reminders',
  SET_LOCATION: 'setLocation',
} as const;

/** Titles of the phone header. */
export const PageTitle = {
  DEFAULT: 'Orvanta',
  DASHBOARD: 'DASHBOARD',
  APPOINTMENTS: 'APPOINTMENTS',
  REQUESTS: 'REQUESTS',
  HELP: 'HELP',
  PROFILE: 'PROFILE',
  AVAILABILITY_STATUS: 'AVAILABILITY STATUS',
  SETTINGS: 'SETTINGS',
  NOTIFICATIONS: 'NOTIFICATIONS',
  NOTIFICATION_SETTINGS: 'NOTIFICATION SETTINGS',
  CONFIGURE_REMINDERS: 'CONFIGURE REMINDERS',
  SET_LOCATION: 'SET LOCATION',
} as const;

/** The tabs of the settings page. */
export const SettingsTab = { NotificationSettings: 0, ConfigureReminders: 1 } as const;
export type SettingsTab = (typeof SettingsTab)[keyof typeof SettingsTab];
