import { rm } from 'node:fs/promises';
import { type Browser, chromium } from 'playwright';
import { buildPage } from '../../e2e/buildPage';
import { findChromium } from '../../scripts/chromium.mjs';
import { startService } from '../../service/Service';
import { measureFirstPage } from '../application/firstPage';
import { measurePages } from '../application/pages';
import { measurePin } from '../application/pin';
import type { Figure } from './Figure';

/** Serves the page of a folder, built, beside the service. */
async function withBuild(root: string, job: (address: string) => Promise<Figure[]>): Promise<Figure[]> {
  const folder = await buildPage(root);
  const service = await startService({ folder });
  try {
    return await job(service.url);
  } finally {
    await service.stop();
    await rm(folder, { recursive: true });
  }
}

/** The measures of single parts, each in a page of its own. */
async function measureParts(browser: Browser, address: string): Promise<Figure[]> {
  const figures: Figure[] = [];
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await page.goto(address);
  for (const path of await page.evaluate(() => Object.keys(window.measures))) {
    await page.reload();
    figures.push(...(await page.evaluate(async (path) => (await window.measures[path]()).measure(), path)));
  }
  return figures;
}

/** What the user waits for. */
async function measureApplication(browser: Browser, address: string): Promise<Figure[]> {
  const figures: Figure[] = [];
  for (const measure of [measureFirstPage, measurePin, measurePages])
    figures.push(...(await measure(browser, address)));
  return figures;
}

const write = (value: number, unit: string) => `${Number(value.toPrecision(3))} ${unit}`.padStart(10);

/** Prints figures as rows of a table, with a mark where one is over its yardstick. */
function print(figures: Figure[]): void {
  for (const { name, value, unit, yardstick, yardstickName } of figures) {
    const mark = value > yardstick ? '!' : ' ';
    console.log(`${mark}${write(value, unit)}${write(yardstick, unit)}  ${name} (${yardstickName})`);
  }
}

/** Measures everything, each figure beside its yardstick of the same run. */
export async function bench(): Promise<void> {
  const browser = await chromium.launch({ executablePath: findChromium() });
  console.log('      value   at most');
  print(await withBuild('bench/tools', (address) => measureParts(browser, address)));
  print(await withBuild('.', (address) => measureApplication(browser, address)));
  await browser.close();
}
