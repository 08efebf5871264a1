import { mkdir, rm } from 'node:fs/promises';
import { setTimeout as delay } from 'node:timers/promises';
import { type Browser, chromium } from 'playwright';
import { createServer } from 'vite';
import { checkAccess } from '../e2e/checkAccess';
import { Phone } from '../e2e/Phone';
import { findChromium } from '../scripts/chromium.mjs';
import { startService } from '../service/Service';
import { DEMO_PASSWORD } from '../service/world/accounts';
import { mapScripts } from '../src/core/geo/maps/mapScripts.mjs';
import { PATIENCE } from '../src/patience.mjs';

const FOLDER = 'pictures';
const SIZES = [
  { width: 390, height: 844 },
  { width: 320, height: 568 },
  { width: 820, height: 1180 },
];

/** Seconds in which the application has done what it does a moment later, and real milliseconds for its requests. */
const SETTLING = 2;
const FETCHING = 300;

/** Pages with a way of their own: they would sign the user in, or lock him out. */
const ENTRANCE = ['loginPage', 'pinPage'];

type Size = (typeof SIZES)[number];

/** Starts again in another language. */
async function changeLanguage(phone: Phone, locale: string): Promise<void> {
  await phone.page.evaluate(async (locale) => {
    const { appDomain }: typeof import('../src/core/system/appDomain') = await import(
      '/src/core/system/appDomain.ts' as string
    );
    appDomain.app.setLocale(locale);
  }, locale);
  await phone.page.waitForURL(/locale=/);
  await phone.enterPin();
  await phone.page.locator('#mainMenuPage').waitFor();
}

/** The words of the present page that end in another line than they began in. Chinese ones may. */
function findBrokenWords(): string[] {
  const broken = new Set<string>();
  const page = document.querySelector('[data-i-page]:not([hidden])')!;
  const texts = document.createTreeWalker(page, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const text = texts.currentNode as Text;
    const element = text.parentElement!;
    if (!element.checkVisibility() || element.closest('.halvern-Unseen')) continue;
    for (const { 0: word, index } of text.data.matchAll(/[\p{L}\p{N}]{2,}/gu)) {
      const range = document.createRange();
      range.setStart(text, index);
      range.setEnd(text, index + word.length);
      const lines = new Set(Array.from(range.getClientRects(), ({ top }) => top));
      if (lines.size > 1 && !/\p{Script=Han}/u.test(word)) broken.add(word);
    }
  }
  return [...broken];
}

async function takePictures(browser: Browser, address: string, size: Size, words: string[]): Promise<void> {
  const locale = words.find((word) => /^[a-z]{2}_[A-Z]{2}$/.test(word));
  const wanted = words.filter((word) => word !== locale);
  const phone = await Phone.start(browser, address, { size });
  // The modules come one by one here, more than a thousand, before anybody is asked for his PIN.
  phone.context.setDefaultTimeout(4 * PATIENCE);
  phone.context.on('console', (message) => {
    if (message.type() === 'error') console.log(message.text());
  });
  const isWanted = (name: string) => !wanted.length || wanted.some((part) => name.includes(part));
  const take = async (name: string) => {
    if (!isWanted(name)) return;
    await phone.wait(SETTLING);
    await delay(FETCHING);
    const path = `${FOLDER}/${name}-${size.width}x${size.height}.png`;
    await phone.page.screenshot({ path, animations: 'disabled' });
    for (const barrier of await checkAccess(phone.page)) {
      // An open menu covers what is behind it.
      if (!barrier.includes('obscured')) console.log(`${name}: ${barrier}`);
    }
    const broken = await phone.page.evaluate(findBrokenWords);
    if (broken.length) console.log(`${name}, ${size.width} wide: the line ends inside ${broken.join(', ')}`);
  };

  await phone.open();
  await phone.sees('Login:');
  await take('loginPage');
  await phone.type('Login:', 'anna.berg');
  await phone.type('Password:', 'wrong');
  await phone.tap('Sign In');
  await phone.sees('Authorization error');
  await take('loginPage-message');
  await phone.answer('Authorization error');
  await phone.type('Password:', DEMO_PASSWORD);
  await phone.tap('Sign In');
  await phone.sees('Set PIN');
  await take('pinPage-new');
  await phone.enterPin();
  await phone.tap('OK!');
  await phone.tap('Silver estate');
  await phone.sees('Options');
  if (locale) await changeLanguage(phone, locale);

  const { page } = phone;
  await page.addScriptTag({ type: 'module', url: 'gallery/gallery.ts' });
  await page.waitForFunction(() => window.gallery);
  const ids = await page.evaluate(() => window.gallery.readPageIds());
  const popupIds = await page.evaluate(() => window.gallery.readPopupIds());
  const openPage = async (id: string) => {
    await page.evaluate((id) => window.gallery.openPage(id), id);
    await page.waitForFunction((id) => window.gallery.isPageOpen(id), id);
  };
  if (isWanted('controlsPage')) {
    const takeWhole = async (name: string) => {
      await page.setViewportSize({ ...size, height: await page.evaluate(() => window.gallery.measure()) });
      await take(name);
    };
    await openPage('controlsPage');
    await takeWhole('controlsPage-all');
    await page.setViewportSize(size);
    await page.evaluate(() => window.gallery.ask());
    await take('controlsPage-question');
    await page.keyboard.press('Escape');
    await page.emulateMedia({ forcedColors: 'active' });
    await takeWhole('controlsPage-forcedColors');
    await page.emulateMedia({ forcedColors: 'none' });
    const setTextSize = (size: string) =>
      page.evaluate((size) => document.documentElement.style.setProperty('font-size', size), size);
    await setTextSize('200%');
    await takeWhole('controlsPage-largeText');
    await setTextSize('');
    await page.setViewportSize(size);
  }

  for (const id of ids.filter((id) => !ENTRANCE.includes(id) && isWanted(id))) {
    try {
      await openPage(id);
    } catch {
      console.log(`${id} does not open: PREPARATIONS in gallery.ts may have to hand it something.`);
      continue;
    }
    await take(id);
    for (const popupId of popupIds) {
      const isShown = await page.evaluate((id) => window.gallery.openPopup(id), popupId);
      if (isShown) await take(`${id}-${popupId}`);
      await page.evaluate((id) => window.gallery.closePopup(id), popupId);
    }
  }

  if (locale) return phone.context.close();
  await phone.close();
  await phone.open();
  await phone.sees('Enter PIN');
  await take('pinPage');
  await phone.tap('Exit');
  await phone.sees('Attention!');
  await take('pinPage-question');
  await phone.context.close();
}

/** Photographs every page that stands, and its pop-ups, in each size; or those whose names hold one of the words; "de_DE" has them in German. */
export async function takeAllPictures(wanted: string[]): Promise<void> {
  const service = await startService();
  const proxy = { '/settings.json': { target: service.url, changeOrigin: true } };
  const client = await createServer({
    server: { proxy, hmr: false },
    plugins: [mapScripts],
    logLevel: 'warn',
  });
  await client.listen();
  const browser = await chromium.launch({ executablePath: findChromium() });
  if (!wanted.length) await rm(FOLDER, { recursive: true, force: true });
  await mkdir(FOLDER, { recursive: true });
  for (const size of SIZES) await takePictures(browser, client.resolvedUrls!.local[0]!, size, wanted);
  await browser.close();
  await client.close();
  await service.stop();
}
