import type { Endpoint } from '../endpoint.ts';
import { userEndpoints } from './users/index.ts';
import { versionEndpoints } from './versions.ts';

/** One line for each family. */
export const endpoints: Endpoint[] = [...userEndpoints, ...versionEndpoints];
