import type { Browser } from 'playwright';
import type { Phone } from '../../e2e/Phone';
import type { Figure } from '../tools/Figure';
import { onSlowPhone, whenUsable } from '../tools/slowPhone';

const PHONES = 3;
const VISITS = 2;

/** Milliseconds from a tap until the next page has come to rest. */
const CHANGE_TIME = 1300;

/** The rows of the main menu that lead to the pages of every day. */
const ROWS = ['trackerCommands', 'trackerStatus', 'map', 'trackerEvents', 'tripScoring'];

declare global {
  interface Window {
    /** When the last frame was, and the longest time from one to the next. */
    lastFrame: number;
    longestFrame: number;
    followFrame: FrameRequestCallback;
  }
}

/** The longest frame while one page takes the place of another. */
async function timeChange({ page }: Phone, begin: () => Promise<unknown>): Promise<number> {
  await page.evaluate((milliseconds) => {
    const end = performance.now() + milliseconds;
    window.longestFrame = 0;
    window.lastFrame = performance.now();
    window.followFrame = () => {
      const time = performance.now();
      window.longestFrame = Math.max(window.longestFrame, time - window.lastFrame);
      window.lastFrame = time;
      if (time < end) requestAnimationFrame(window.followFrame);
    };
    requestAnimationFrame(window.followFrame);
  }, CHANGE_TIME);
  await begin();
  await page.waitForTimeout(CHANGE_TIME);
  return page.evaluate(() => window.longestFrame);
}

/** The longest frame of each visit to each of the pages, on a phone whose user has just signed in. */
const visitPages = (browser: Browser, address: string, restTime: number): Promise<number[][]> =>
  onSlowPhone(browser, address, async (phone) => {
    // The stand-in draws its map anew for the browser. That of a deployment consists of pictures.
    await phone.context.route('**/tiles/**', (route) => route.fulfill({ path: 'public/icon-192.png' }));
    await phone.open();
    const { page } = phone;
    await phone.signIn('anna.berg');
    await phone.tap('Silver estate');
    await whenUsable(page, '#mainMenuPage [role=button]');
    // What the menu itself has still to do belongs to no page.
    await page.waitForTimeout(restTime);
    const visits: number[][] = [];
    for (const row of ROWS) {
      const { x, y } = (await page.locator(`#mainMenuPage [data-data=${row}]`).boundingBox())!;
      const times: number[] = [];
      for (let visit = 0; visit < VISITS; visit++) {
        times.push(await timeChange(phone, () => page.touchscreen.tap(x + 9, y + 9)));
        await timeChange(phone, () => page.evaluate(() => history.back()));
      }
      visits.push(times);
    }
    return visits;
  });

export async function measurePages(browser: Browser, address: string): Promise<Figure[]> {
  const phones: number[][][] = [];
  // The browser clears up when it likes, so the best visit to a page tells most of it.
  // It does so a certain time after the start: each phone rests longer, so that no page is met each time.
  while (phones.length < PHONES)
    phones.push(await visitPages(browser, address, CHANGE_TIME * (phones.length + 1)));
  const findLongest = (from: number, to: number) =>
    Math.max(...ROWS.map((_, row) => Math.min(...phones.flatMap((visits) => visits[row].slice(from, to)))));
  const figure = (when: string, value: number): Figure => ({
    name: `the pages of every day, opened ${when} on a slow phone: the longest frame`,
    value,
    unit: 'ms',
    yardstick: 50,
    yardstickName: 'what still looks like a movement',
  });
  return [figure('for the first time', findLongest(0, 1)), figure('again', findLongest(1, VISITS))];
}
