import type { Endpoint } from '../../endpoint.ts';
import { assetEndpoints } from './assets.ts';
import { directoryEndpoints } from './directory.ts';
import { oneTimePasswordEndpoints } from './one-time-passwords.ts';
import { organizationEndpoints } from './organizations.ts';
import { reminderEndpoints } from './reminders.ts';
import { reportEndpoints } from './reports.ts';

export const userEndpoints: Endpoint[] = [
  ...assetEndpoints,
  ...directoryEndpoints,
  ...oneTimePasswordEndpoints,
  ...organizationEndpoints,
  ...reminderEndpoints,
  ...reportEndpoints,
];
