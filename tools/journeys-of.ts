import { globSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { root } from './run.ts';

const most = 4;

/** The names, labels and messages of a file, without plain words. */
function textsOf(file: string): string[] {
  const parts = readFileSync(join(root, file), 'utf8').split(/['"`<>{}[\]#\n]+/);
  return parts.map((part) => part.trim()).filter((part) => /^\w[\w ,.?!-]{3,}$/.test(part) && /[A-Z -]/.test(part));
}

/**
 * The journeys that lead through these folders or files of the application, the closest first: those that name what
 * stands nowhere else. Where none does, the folder above tells. The core and the kit are in all pages, and have none.
 */
export function journeysOf(tested: readonly string[]): string[] {
  const folders = tested.filter((folder) => /^src\/(?!core|kit)./.test(folder));
  if (!folders.length) return [];
  const [own, others] = [new Set<string>(), new Set<string>()];
  for (const file of globSync('src/**/*.{ts,html}', { cwd: root, exclude: ['src/assets', 'src/**/*.spec.ts'] })) {
    const isOwn = folders.some((folder) => `${file}/`.startsWith(`${folder}/`));
    for (const text of textsOf(file)) (isOwn ? own : others).add(text);
  }
  const countOwn = (file: string): number =>
    new Set(textsOf(file).filter((text) => own.has(text) && !others.has(text))).size;
  const found = globSync('journeys/**/*.spec.ts', { cwd: root })
    .map((file) => ({ file, count: countOwn(file) }))
    .sort((one, other) => other.count - one.count);
  if (!found[0]?.count) return journeysOf(folders.map((folder) => dirname(folder)));
  return found
    .filter(({ count }) => count * 3 >= found[0]!.count)
    .slice(0, most)
    .map(({ file }) => file);
}
