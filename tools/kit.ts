import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { root, tellEnd } from './run.ts';

const child = spawn(
  process.execPath,
  [join(root, 'node_modules/@angular/cli/bin/ng.js'), 'serve', 'kit', '--port', process.env['PORT'] ?? '4300'],
  {
    cwd: root,
    stdio: 'inherit',
  },
);
child.on('exit', (code, signal) => {
  if (signal === 'SIGKILL') process.stderr.write(tellEnd(child.spawnargs.join(' '), signal));
  process.exit(code ?? Number(signal === 'SIGKILL'));
});
