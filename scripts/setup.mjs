import { spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { findChromium } from './chromium.mjs';

/**
 * Runs a command in this terminal and answers whether it went well.
 * @param {string} command
 * @param {string[]} args
 * @param {NodeJS.ProcessEnv} env
 */
export const run = (command, args, env = process.env) =>
  spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32', env }).status === 0;

/** Installs the packages if there are none, or older ones than the lock file names. */
export function ensurePackages() {
  const installed = 'node_modules/.package-lock.json';
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs) return;
  if (!run('npm', ['ci', '--no-audit', '--no-fund'])) process.exit(1);
}

/** Finds a Chromium, or installs one where the system's package manager may be used. */
export function ensureChromium() {
  const isRoot = process.getuid?.() === 0;
  if (!findChromium() && isRoot) run('sh', ['-c', 'apt-get update -q && apt-get install -qy chromium']);
  if (findChromium()) return;
  console.error('No Chromium found: install it, or name its path in CHROMIUM.');
  process.exit(1);
}

/** Makes ready what a script works with that drives the application itself; its modules are in TypeScript. */
export async function prepare() {
  ensurePackages();
  ensureChromium();
  const { register } = await import('tsx/esm/api');
  register();
}
