import { createServer } from 'node:net';
import { listenFailure, type ServerSettings } from '../backend/server.ts';

/** Nobody should wait for a build only to read that the port is taken. */
export function refuseTakenPort(address: Pick<ServerSettings, 'port' | 'host'>): Promise<void> {
  return new Promise((resolve, reject) => {
    const probe = createServer();
    probe.on('error', (error) => reject(listenFailure(error, address)));
    probe.listen(address, () => probe.close(() => resolve()));
  });
}
