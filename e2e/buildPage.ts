import { mkdtemp } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { run } from '../scripts/setup.mjs';

/** Builds the application, or the page of another folder, as it would be deployed, and answers where it lies. */
export async function buildPage(root = '.'): Promise<string> {
  const folder = await mkdtemp(join(tmpdir(), 'build-'));
  const options = ['--config', 'vite.config.ts', '--outDir', folder, '--emptyOutDir', '--logLevel', 'warn'];
  // Tests run in an environment of their own, which would make another build.
  const env = { ...process.env, NODE_ENV: 'production' };
  if (!run('npx', ['vite', 'build', root, ...options], env)) throw new Error('The build failed.');
  return folder;
}
