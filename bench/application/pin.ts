import type { Browser } from 'playwright';
import type { Figure } from '../tools/Figure';
import { onSlowPhone, whenUsable } from '../tools/slowPhone';

const RUNS = 3;

declare global {
  interface Window {
    /** When a finger came down last. */
    touchTime: number;
  }
}

interface Times {
  /** From the start until the PIN can be entered. */
  asked: number;
  /** From the right PIN to the page that follows it. */
  passed: number;
}

/** For a user who has been here before. Whatever else this machine does only adds to the times. */
const timePin = (browser: Browser, address: string, login: string, tracker: string, next: string) =>
  onSlowPhone(browser, address, async (phone) => {
    await phone.context.addInitScript(() => {
      addEventListener('pointerdown', ({ timeStamp }) => (window.touchTime = timeStamp), true);
    });
    await phone.open();
    await phone.signIn(login);
    if (tracker) await phone.tap(tracker);
    await whenUsable(phone.page, next);

    const least: Times = { asked: Number.POSITIVE_INFINITY, passed: Number.POSITIVE_INFINITY };
    for (let run = 0; run < RUNS; run++) {
      await phone.close();
      await phone.open();
      least.asked = Math.min(least.asked, await whenUsable(phone.page, '#pinPage #pinNumber1'));
      await phone.enterPin();
      const end = await whenUsable(phone.page, next);
      least.passed = Math.min(least.passed, end - (await phone.page.evaluate(() => window.touchTime)));
    }
    return least;
  });

export async function measurePin(browser: Browser, address: string): Promise<Figure[]> {
  const menu = await timePin(browser, address, 'anna.berg', 'Silver estate', '#mainMenuPage [role=button]');
  const chooser = await timePin(browser, address, 'fleet.large', '', '#trackerChooserPage [role=button]');
  return [
    {
      name: 'from the start until a known user can enter his PIN, on a slow phone',
      value: menu.asked,
      unit: 'ms',
      yardstick: 2500,
      yardstickName: 'two and a half seconds',
    },
    {
      name: 'from the right PIN to the main menu, on a slow phone',
      value: menu.passed,
      unit: 'ms',
      yardstick: 1000,
      yardstickName: 'a second, after which waiting is felt',
    },
    {
      name: 'from the right PIN to 1000 trackers to choose from, on a slow phone',
      value: chooser.passed,
      unit: 'ms',
      yardstick: 2 * menu.passed,
      yardstickName: 'twice the way to the main menu',
    },
  ];
}
