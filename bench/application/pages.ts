import type { Browser } from 'playwright';
import type { Phone } from '../../e2e/Phone';
import type { Figure } from '../tools/Figure';
import { onSlowPhone, whenUsable } from '../tools/slowPhone';

const RUNS = 5;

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

export const measurePages = (browser: Browser, address: string): Promise<Figure[]> =>
  onSlowPhone(browser, address, async (phone) => {
    // The stand-in draws its map anew for the browser. That of a deployment consists of pictures.
    await phone.context.route('**/tiles/**', (route) => route.fulfill({ path: 'public/icon-192.png' }));
    await phone.open();
    const { page } = phone;
    await phone.signIn('anna.berg');
    await phone.tap('Silver estate');
    await whenUsable(page, '#mainMenuPage [role=button]');
    const longest: number[] = [];
    for (const row of ROWS) {
      const { x, y } = (await page.locator(`#mainMenuPage [data-data=${row}]`).boundingBox())!;
      const open = () => timeChange(phone, () => page.touchscreen.tap(x + 9, y + 9));
      const goBack = () => timeChange(phone, () => page.evaluate(() => history.back()));
      // The first time builds the page.
      await open();
      await goBack();
      const times: number[] = [];
      for (let run = 0; run < RUNS; run++) {
        times.push(await open());
        await goBack();
      }
      longest.push(Math.min(...times));
    }
    return [
      {
        name: 'the pages of every day, opened again on a slow phone: the longest frame',
        value: Math.max(...longest),
        unit: 'ms',
        yardstick: 50,
        yardstickName: 'what still looks like a movement',
      },
    ];
  });
