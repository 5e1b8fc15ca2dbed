import { spawn } from 'node:child_process';
import { readdirSync, statSync, utimesSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { fail, readSettings } from '../backend/server.ts';
import { refuseTakenPort } from './free-port.ts';
import { root, tellEnd } from './run.ts';
import { welcome } from './welcome.ts';

const port = process.env['PORT'] || '4200';
const host = process.env['HOST'];
const backendPort = String(Number(port) + 1);

try {
  const settings = readSettings(process.env);
  await refuseTakenPort(settings);
  await refuseTakenPort({ port: settings.port + 1, host: '127.0.0.1' });
} catch (error) {
  fail(error);
}

const begun = Date.now();
console.log('Building the application, which takes about a minute …');
const children = [
  spawn(
    process.execPath,
    [
      '--disable-warning=ExperimentalWarning',
      '--watch-path=backend',
      '--watch-path=src/core/records',
      '--watch-path=src/core/time',
      '--watch-preserve-output',
      join(root, 'tools/dev-backend.ts'),
    ],
    {
      cwd: root,
      stdio: 'inherit',
      env: { ...process.env, PORT: backendPort, HOST: '127.0.0.1', ORIGIN: `http://localhost:${port}` },
    },
  ),
  spawn(
    process.execPath,
    [
      join(root, 'node_modules/@angular/cli/bin/ng.js'),
      'serve',
      'orvanta',
      '--port',
      port,
      ...(host ? ['--host', host] : []),
    ],
    {
      cwd: root,
      stdio: 'inherit',
      env: { ...process.env, BACKEND_PORT: backendPort },
    },
  ),
];
const stop = (): void => children.forEach((child) => child.kill());
process.on('SIGINT', stop).on('SIGTERM', stop);
for (const child of children) {
  // Neither is of use without the other.
  child.on('exit', (code, signal) => {
    if (signal === 'SIGKILL') process.stderr.write(tellEnd(child.spawnargs.join(' '), signal));
    process.exitCode ||= code ?? Number(signal === 'SIGKILL');
    stop();
  });
}

// The address answers once the first build has passed.
while (!(await fetch(`http://${host ?? 'localhost'}:${port}`).catch(() => undefined))?.ok) {
  if (children.some(({ exitCode, signalCode }) => (exitCode ?? signalCode) !== null)) process.exit();
  await setTimeout(500);
}
// Changes are watched for only from here on. A new time tells of those that were saved during the first build.
for (const { parentPath, name } of readdirSync(join(root, 'src'), { recursive: true, withFileTypes: true })) {
  const file = join(parentPath, name);
  if (statSync(file).mtimeMs > begun) utimesSync(file, new Date(), new Date());
}
console.log(welcome(`http://localhost:${port}`));
