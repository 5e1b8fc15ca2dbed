import { build } from './build.ts';

const built = await build();
if (built.code !== 0) {
  console.error(built.output);
  console.error('The application could not be built. See the lines above.');
  process.exit(1);
}
await import('../backend/main.ts');
