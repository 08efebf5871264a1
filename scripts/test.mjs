import { readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { ensureChromium, ensurePackages, run } from './setup.mjs';

// All checks, on any machine: types, lint, the small tests in Chromium and the journeys.
ensurePackages();
ensureChromium();

const report = join(tmpdir(), `tests-${process.pid}.json`);
const steps = [
  ['types', 'npx', ['tsc', '--noEmit']],
  ['lint', 'npx', ['biome', 'check', '--error-on-warnings', '.']],
  ['build', 'npx', ['vite', 'build', '--logLevel', 'warn']],
  ['tests', 'npx', ['vitest', 'run', '--reporter=default', '--reporter=json', `--outputFile.json=${report}`]],
];
const failed = steps.filter(([, command, args]) => !run(String(command), /** @type {string[]} */ (args)));

const { numPassedTests = 0, numFailedTests = 0 } = readReport();
for (const [name] of failed) console.log(`Failed: ${name}`);
console.log(`${numPassedTests} passed, ${numFailedTests} failed`);
process.exit(failed.length || !numPassedTests ? 1 : 0);

function readReport() {
  try {
    return JSON.parse(readFileSync(report, 'utf8'));
  } catch {
    return {};
  } finally {
    rmSync(report, { force: true });
  }
}
