import { gzipSync } from 'node:zlib';
import type { Browser, Response } from 'playwright';
import type { Phone } from '../../e2e/Phone';
import type { Figure } from '../tools/Figure';
import { onSlowPhone, whenUsable } from '../tools/slowPhone';

const RUNS = 3;

/** Compressed kB that a slow mobile connection (1.6 Mbit/s) brings in little more than half a second. */
const FIRST_PAGE = 120;

/** Milliseconds that the sign-in page may take beyond the loading; the splash screen stays for half of them. */
const START = 2000;

interface LoadedFile {
  url: string;
  type: string;
  /** Compressed, in kB. */
  size: number;
}

async function readFile(response: Response): Promise<LoadedFile> {
  const type = response.request().resourceType();
  const body = await response.body();
  // Fonts are compressed as they are.
  return { url: response.url(), type, size: (type === 'font' ? body : gzipSync(body)).length / 1000 };
}

/** What the user needs after the sign-in only is no part of the first page: `later` and the code that it brings. */
function holdLaterBack(phone: Phone): Promise<unknown> {
  let isLater = false;
  return phone.context.route(/\/assets\//, (route) => {
    const request = route.request();
    isLater ||= request.url().includes('/later-');
    return isLater && request.resourceType() !== 'font' ? new Promise(() => undefined) : route.continue();
  });
}

/** Everything that is loaded until the user can sign in. */
const readFirstPage = (browser: Browser, address: string): Promise<LoadedFile[]> =>
  onSlowPhone(browser, address, async (phone) => {
    await holdLaterBack(phone);
    const files: Promise<LoadedFile>[] = [];
    phone.context.on('response', (response) => files.push(readFile(response)));
    await phone.open();
    await whenUsable(phone.page, '#loginInput');
    return Promise.all(files);
  });

const timeSignInPage = (browser: Browser, address: string): Promise<number> =>
  onSlowPhone(browser, address, async (phone) => {
    await holdLaterBack(phone);
    await phone.open();
    return whenUsable(phone.page, '#loginInput');
  });

/** Until an empty page has loaded the same scripts and styles. */
const timeEmptyPage = (browser: Browser, address: string, files: LoadedFile[]): Promise<number> =>
  onSlowPhone(browser, address, async (phone) => {
    const scripts = files.filter(({ type }) => type === 'script');
    const styles = files.filter(({ type }) => type === 'stylesheet');
    const links = [
      ...scripts.map(({ url }) => `<link rel="modulepreload" href="${url}">`),
      ...styles.map(({ url }) => `<link rel="stylesheet" href="${url}">`),
    ];
    const body = `<!doctype html>${links.join('')}`;
    await phone.context.route(address, (route) => route.fulfill({ contentType: 'text/html', body }));
    await phone.open();
    const time = await phone.page.waitForFunction(
      (count) => performance.getEntriesByType('resource').length >= count && performance.now(),
      links.length,
      { polling: 'raf' },
    );
    return (await time.jsonValue()) || 0;
  });

export async function measureFirstPage(browser: Browser, address: string): Promise<Figure[]> {
  const files = await readFirstPage(browser, address);
  const [times, emptyTimes]: [number[], number[]] = [[], []];
  for (let run = 0; run < RUNS; run++) {
    times.push(await timeSignInPage(browser, address));
    emptyTimes.push(await timeEmptyPage(browser, address, files));
  }
  return [
    {
      name: 'the first page: all that it loads, compressed',
      value: files.reduce((sum, { size }) => sum + size, 0),
      unit: 'kB',
      yardstick: FIRST_PAGE,
      yardstickName: 'what a slow mobile connection brings in 0.6 seconds',
    },
    {
      name: 'the first page: until the user can sign in, on a slow phone',
      value: Math.min(...times),
      unit: 'ms',
      yardstick: Math.min(...emptyTimes) + START,
      yardstickName: 'two seconds more than an empty page with the same scripts',
    },
  ];
}
