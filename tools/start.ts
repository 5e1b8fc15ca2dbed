import { createServer } from 'node:net';
import { fail, readSettings, type ServerSettings, StartFailure, startServer } from '../backend/server.ts';
import { build } from './build.ts';

const people = [
  ['Ada Quinn', 'administrator'],
  ['Rita Song', 'requester'],
  ['Hana Berg', 'health specialist'],
  ['Olga Reed', 'administrator with pre-orders'],
  ['Bea Wong', 'requester with remote scanning'],
];

/** Nobody should wait for a build only to read that the port is taken. */
function refuseTakenPort({ port, host }: ServerSettings): Promise<void> {
  return new Promise((resolve, reject) => {
    const probe = createServer();
    probe.on('error', ({ code }: NodeJS.ErrnoException) => {
      if (code === 'EADDRINUSE') reject(new StartFailure(`Port ${port} is in use. Choose another one with PORT.`));
      else resolve();
    });
    probe.listen(port, host, () => probe.close(() => resolve()));
  });
}

try {
  const settings = readSettings(process.env);
  await refuseTakenPort(settings);
  const built = await build();
  if (built.code !== 0) {
    console.error(built.output);
    throw new StartFailure('The application could not be built. See the lines above.');
  }
  const address = await startServer(settings);
  console.log(`
Orvanta is ready: ${address}

Press Login and pick a person, for instance
${people.map(([name, role]) => `  ${name!.padEnd(11)} ${role}`).join('\n')}

E-mails, SMS and one-time passwords: ${address}/outside/mailbox
`);
} catch (error) {
  fail(error);
}
