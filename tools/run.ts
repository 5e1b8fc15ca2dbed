import { spawn } from 'node:child_process';
import { join } from 'node:path';

export const root = join(import.meta.dirname, '..');

export interface Outcome {
  code: number;
  output: string;
}

/** What to say of a program that a signal has ended: it could not do so itself. */
export function tellEnd(program: string, signal: NodeJS.Signals): string {
  return `${program} was ended by ${signal}${signal === 'SIGKILL' ? ', most likely for lack of memory' : ''}.\n`;
}

/** What esbuild, Playwright and the tests of Node.js say when a program of their own was ended. */
const endedWithin = /The service (was stopped|is no longer running)|Target crashed|was ended by SIGKILL/;

/** Runs a program of this repository on the pinned Node.js and keeps what it prints. */
export function run(
  file: string,
  args: readonly string[],
  options: { env?: NodeJS.ProcessEnv; show?: boolean } = {},
): Promise<Outcome> {
  return new Promise((resolve) => {
    const child = spawn(process.execPath, [join(root, file), ...args], {
      cwd: root,
      env: { ...process.env, ...options.env },
      stdio: ['ignore', 'pipe', 'pipe'],
    });
    let output = '';
    const keep = (text: string): void => {
      output += text;
      if (options.show) process.stdout.write(text);
    };
    child.stdout.setEncoding('utf8').on('data', keep);
    child.stderr.setEncoding('utf8').on('data', keep);
    child.on('error', (error) => resolve({ code: 1, output: `${output}${error.message}\n` }));
    child.on('close', (code, signal) => {
      // What it had started goes on to tell at length that it is gone.
      if (signal === 'SIGKILL') output = '';
      if (signal) keep(tellEnd(file, signal));
      else if (code && endedWithin.test(output)) keep(tellEnd(`A program within ${file}`, 'SIGKILL'));
      resolve({ code: code ?? 1, output });
    });
  });
}
