import { rm } from 'node:fs/promises';
import { chromium } from 'playwright';
import type { TestProject } from 'vitest/node';
import { findChromium } from '../scripts/chromium.mjs';
import { buildPage } from './buildPage';

declare module 'vitest' {
  interface ProvidedContext {
    /** The folder of the built application. */
    client: string;
    /** Where the browser of all journeys is reached. */
    browser: string;
  }
}

export default async function setup(project: TestProject): Promise<() => Promise<void>> {
  const client = await buildPage();
  const browser = await chromium.launchServer({ executablePath: findChromium() });
  project.provide('client', client);
  project.provide('browser', browser.wsEndpoint());
  return async () => {
    await browser.close();
    await rm(client, { recursive: true });
  };
}
