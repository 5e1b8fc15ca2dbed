import { createServer } from 'node:net';
import { type ServerSettings, StartFailure } from '../backend/server.ts';

/** Nobody should wait for a build only to read that the port is taken. */
export function refuseTakenPort({ port, host }: Pick<ServerSettings, 'port' | 'host'>): Promise<void> {
  return new Promise((resolve, reject) => {
    const probe = createServer();
    probe.on('error', ({ code }: NodeJS.ErrnoException) => {
      if (code === 'EADDRINUSE') reject(new StartFailure(`Port ${port} is in use. Choose another one with PORT.`));
      else resolve();
    });
    probe.listen(port, host, () => probe.close(() => resolve()));
  });
}
