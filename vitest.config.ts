import { playwright } from '@vitest/browser-playwright';
import { tsImport } from 'tsx/esm/api';
import type { Plugin } from 'vite';
import { defineConfig, type TestProjectInlineConfiguration } from 'vitest/config';
import { findChromium } from './scripts/chromium.mjs';
import { mapScripts } from './src/core/geo/maps/mapScripts.mjs';
import { PATIENCE } from './src/patience.mjs';

// The service is written for tsx: Vite warns of its imports when it reads them as configuration.
const { serviceCommands }: typeof import('./service/serviceCommands') = await tsImport(
  './service/serviceCommands.ts',
  import.meta.url,
);

/** For each project, since none takes over what stands beside them. */
const patient: TestProjectInlineConfiguration['test'] = {
  // Half for the pages, half for what serves them
  maxWorkers: '50%',
  testTimeout: 4 * PATIENCE,
  hookTimeout: 4 * PATIENCE,
  expect: { poll: { timeout: PATIENCE } },
};

/**
 * During a run no source changes, so the browser need not ask about each for every file of tests. What a test puts in
 * the place of a module comes another way, and is not kept.
 */
const keptSources: Plugin = {
  name: 'kept sources',
  configureServer({ middlewares }) {
    if (!process.argv.includes('run')) return;
    middlewares.use((_, response, next) => {
      const set = response.setHeader.bind(response);
      response.setHeader = (name, value) => set(name, value === 'no-cache' ? 'max-age=600' : value);
      next();
    });
  },
};

export default defineConfig({
  test: {
    // What the application logs is of interest where a test fails.
    silent: 'passed-only',
    projects: [
      {
        extends: './vite.config.ts',
        plugins: [mapScripts, keptSources],
        test: {
          ...patient,
          name: 'small',
          include: ['src/**/*.test.ts'],
          setupFiles: ['src/setup.fixture.ts'],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            commands: serviceCommands,
            provider: playwright({
              actionTimeout: PATIENCE,
              launchOptions: { executablePath: findChromium() },
              // A page that is left goes at once, where it would fade out for a moment with its buttons.
              contextOptions: { reducedMotion: 'reduce' },
            }),
            instances: [{ browser: 'chromium', viewport: { width: 390, height: 844 } }],
          },
        },
      },
      {
        test: { ...patient, name: 'service', include: ['service/**/*.test.ts'] },
      },
      {
        test: {
          ...patient,
          name: 'journeys',
          // Some take a quarter of a minute on a machine that has nothing else to do.
          testTimeout: 20 * PATIENCE,
          include: ['e2e/**/*.test.ts'],
          globalSetup: 'e2e/setup.ts',
        },
      },
    ],
  },
});
