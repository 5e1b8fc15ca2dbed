import { fail, readSettings, StartFailure, startServer } from '../backend/server.ts';
import { build } from './build.ts';
import { refuseTakenPort } from './free-port.ts';
import { welcome } from './welcome.ts';

try {
  const settings = readSettings(process.env);
  await refuseTakenPort(settings);
  const built = await build('orvanta', 'Building the application, which takes about a minute');
  if (built.code !== 0) {
    console.error(built.output);
    throw new StartFailure('The application could not be built. See the lines above.');
  }
  console.log(welcome(await startServer(settings), settings.origins?.at(-1)));
} catch (error) {
  fail(error);
}
