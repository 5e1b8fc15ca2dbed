import type { Endpoint } from '../endpoint.ts';

export const versionEndpoints: Endpoint[] = [
  {
    method: 'GET',
    path: '/version/backend',
    mayCall: 'anybody',
    answer: () => ({ backendVersion: '1.0.0', playStoreLink: '', appStoreLink: '' }),
  },
];
