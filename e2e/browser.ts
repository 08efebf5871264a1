import { type BrowserServer, chromium } from 'playwright';
import type { TestProject } from 'vitest/node';
import { findChromium } from '../scripts/chromium.mjs';

declare module 'vitest' {
  interface ProvidedContext {
    /** Where the browser of all journeys is reached. */
    browser: string;
  }
}

export const startBrowser = (): Promise<BrowserServer> =>
  chromium.launchServer({ executablePath: findChromium() });

export default async function setup(project: TestProject): Promise<() => Promise<void>> {
  const browser = await startBrowser();
  project.provide('browser', browser.wsEndpoint());
  return () => browser.close();
}
