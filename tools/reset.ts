import { rmSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './run.ts';

rmSync(process.env['DATA'] ?? join(root, '.data'), { recursive: true, force: true });
console.log('The next start begins with the seeds again.');
