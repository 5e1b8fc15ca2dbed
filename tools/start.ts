import { createServer } from 'node:net';
import { fail, readSettings, type ServerSettings, StartFailure, startServer } from '../backend/server.ts';
import { build } from './build.ts';
import { welcome } from './welcome.ts';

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
  const built = await build('orvanta', 'Building the application, which takes about a minute');
  if (built.code !== 0) {
    console.error(built.output);
    throw new StartFailure('The application could not be built. See the lines above.');
  }
  console.log(welcome(await startServer(settings)));
} catch (error) {
  fail(error);
}
