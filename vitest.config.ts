import { playwright } from '@vitest/browser-playwright';
import { tsImport } from 'tsx/esm/api';
import { defineConfig } from 'vitest/config';
import { findChromium } from './scripts/chromium.mjs';

// The service is written for tsx: Vite warns of its imports when it reads them as configuration.
const { serviceCommands }: typeof import('./service/commands') = await tsImport(
  './service/commands.ts',
  import.meta.url,
);

export default defineConfig({
  test: {
    projects: [
      {
        extends: './vite.config.ts',
        test: {
          name: 'small',
          include: ['src/**/*.test.ts'],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            commands: serviceCommands,
            provider: playwright({ launchOptions: { executablePath: findChromium() } }),
            instances: [{ browser: 'chromium', viewport: { width: 390, height: 844 } }],
          },
        },
      },
      {
        test: { name: 'service', include: ['service/**/*.test.ts'] },
      },
    ],
  },
});
