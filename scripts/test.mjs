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

/**
 * Runs every test and counts them. The tests of a file share their application: where one has failed, they all
 * run once more from the start, now that the machine has nothing else to do.
 */
function runTests() {
  let { isGood, files } = runFiles([]);
  if (!isGood) {
    const passed = files.filter(({ status }) => status === 'passed');
    const names = files.filter((file) => !passed.includes(file)).map(({ name }) => name);
    console.log(`Once more: ${names.join(' ') || 'all'}`);
    const second = runFiles(['--no-file-parallelism', ...names]);
    isGood = second.isGood;
    files = [...(names.length ? passed : []), ...second.files];
  }
  const tests = files.flatMap(({ assertionResults }) => assertionResults);
  const count = (/** @type {string} */ status) => tests.filter((test) => test.status === status).length;
  // A run that breaks off, or finds no test, has failed too.
  return { passed: count('passed'), failed: count('failed') || (isGood ? 0 : 1) };
}

/**
 * Runs the tests of these files, or of all where none is named.
 * @param {string[]} args
 */
function runFiles(args) {
  const report = join(tmpdir(), `tests-${process.pid}.json`);
  const outputs = ['--reporter=default', '--reporter=json', `--outputFile.json=${report}`];
  const isGood = run('npx', ['vitest', 'run', '--retry=1', ...outputs, ...args]);
  try {
    /** @type {{ name: string, status: string, assertionResults: { status: string }[] }[]} */
    const files = JSON.parse(readFileSync(report, 'utf8')).testResults;
    return { isGood, files };
  } catch {
    return { isGood: false, files: [] };
  } finally {
    rmSync(report, { force: true });
  }
}
