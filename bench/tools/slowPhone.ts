import type { Browser, Page } from 'playwright';
import { Phone } from '../../e2e/Phone';
import { SLOWDOWN } from './SLOWDOWN';

/** Does something on a phone that has never seen the application, and is slow. */
export async function onSlowPhone<T>(
  browser: Browser,
  address: string,
  job: (phone: Phone) => Promise<T>,
): Promise<T> {
  const phone = await Phone.start(browser, address, { slowdown: SLOWDOWN });
  try {
    return await job(phone);
  } finally {
    await phone.context.close();
  }
}

/** The time of the page's clock when a finger can reach the first element of this kind. */
export async function whenUsable(page: Page, selector: string): Promise<number> {
  const time = await page.waitForFunction(
    (selector) => {
      const element = document.querySelector(selector);
      if (!element) return false;
      const { x, y, width, height } = element.getBoundingClientRect();
      const touched = document.elementFromPoint(x + width / 2, y + height / 2);
      return element.contains(touched) && performance.now();
    },
    selector,
    { polling: 'raf' },
  );
  return (await time.jsonValue()) || 0;
}
