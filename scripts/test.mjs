import { readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { ensureChromium, ensurePackages, run } from './setup.mjs';

/** @typedef {{ name: string, status: string, assertionResults: { status: string }[] }} TestFile */

const report = join(tmpdir(), `tests-${process.pid}.json`);

// All checks, on any machine: types, lint, the small tests in Chromium and the journeys.
ensurePackages();
ensureChromium();

const checks = ['types', 'lint'];
const failed = checks.filter((name) => !run('npm', ['run', '--silent', name]));
const tests = runTests();

for (const name of failed) console.log(`Failed: ${name}`);
const passedCount = tests.passed + checks.length - failed.length;
const failedCount = tests.failed + failed.length;
console.log(`${passedCount} passed, ${failedCount} failed`);
process.exit(failedCount ? 1 : 0);

/**
 * Runs every test and counts them. The tests of a file share their application: unless all have passed, they all
 * run once more from the start, now that the machine has nothing else to do.
 */
function runTests() {
  let { isGood, files } = runFiles([]);
  if (!isGood) {
    const passed = files.filter(hasPassed);
    const names = listFiles().filter((file) => !passed.some(({ name }) => name === file));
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

/** When a run breaks off, a file that has not come to its end is no failure in the report. @param {TestFile} file */
function hasPassed({ status, assertionResults: tests }) {
  return status === 'passed' && tests.length > 0 && tests.every((test) => test.status !== 'pending');
}

/** Names every file with tests: one that never began is missing in the report. @returns {string[]} */
function listFiles() {
  run('npx', ['vitest', 'list', '--filesOnly', `--json=${report}`]);
  return (readReport() ?? []).map((/** @type {{ file: string }} */ { file }) => file);
}

/**
 * Runs the tests of these files, or of all where none is named.
 * @param {string[]} args
 */
function runFiles(args) {
  const outputs = ['--reporter=default', '--reporter=json', `--outputFile.json=${report}`];
  const isGood = run('npx', ['vitest', 'run', '--retry=1', ...outputs, ...args]);
  const result = readReport();
  /** @type {TestFile[]} */
  const files = result?.testResults ?? [];
  return { isGood: isGood && Boolean(result), files };
}

/** What vitest has written, if it came to that. */
function readReport() {
  try {
    return JSON.parse(readFileSync(report, 'utf8'));
  } catch {
    return undefined;
  } finally {
    rmSync(report, { force: true });
  }
}
