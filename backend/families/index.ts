import type { Endpoint } from '../endpoint.ts';
import { versionEndpoints } from './versions.ts';

/** One line for each family. */
export const endpoints: Endpoint[] = [...versionEndpoints];
