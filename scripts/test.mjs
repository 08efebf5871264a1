import { readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { ensureChromium, ensurePackages, run } from './setup.mjs';

// All checks, on any machine: types, lint, the small tests in Chromium and the journeys.
ensurePackages();
ensureChromium();

const checks = {
  types: ['tsc', '--noEmit'],
  lint: ['biome', 'check', '--error-on-warnings', '.'],
};
const failed = Object.entries(checks)
  .filter(([, command]) => !run('npx', command))
  .map(([name]) => name);
const tests = runTests();

for (const name of failed) console.log(`Failed: ${name}`);
const passedCount = tests.passed + Object.keys(checks).length - failed.length;
const failedCount = tests.failed + failed.length;
console.log(`${passedCount} passed, ${failedCount} failed`);
process.exit(failedCount ? 1 : 0);

/** Runs every test and counts them. A run that breaks off or finds none counts as one that failed. */
function runTests() {
  const report = join(tmpdir(), `tests-${process.pid}.json`);
  const isGood = run('npx', [
    'vitest',
    'run',
    '--reporter=default',
    '--reporter=json',
    `--outputFile.json=${report}`,
  ]);
  try {
    const { numPassedTests, numFailedTests } = JSON.parse(readFileSync(report, 'utf8'));
    return { passed: numPassedTests, failed: numFailedTests || (isGood ? 0 : 1) };
  } catch {
    return { passed: 0, failed: 1 };
  } finally {
    rmSync(report, { force: true });
  }
}
