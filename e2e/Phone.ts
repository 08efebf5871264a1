import { setTimeout as delay } from 'node:timers/promises';
import type { Browser, BrowserContext, Locator, Page } from 'playwright';
import { DEMO_PASSWORD } from '../service/world/accounts';
import { PATIENCE } from '../src/patience.mjs';
import { checkAccess } from './checkAccess';

/** The PIN that `signIn` sets. */
export const PIN = '2468';

/** Milliseconds from one tap to the next: one that follows sooner is taken for a slip of the finger. */
const TAP_TIME = 1000;
const DIGIT_TIME = 100;
/** The same from one look for something to the next. */
const STEP = 50;

/** Two taps within so many real milliseconds are a double tap to the browser, however many the page's clock has told. */
const DOUBLE_TAP_TIME = 500;

interface PhoneOptions {
  size?: { width: number; height: number };
  /**
   * How many times slower than this machine the phone is. On such a one, which is for measuring, time is
   * real; on others the pauses between taps go by at once.
   */
  slowdown?: number;
}

/** A phone with the application, used by what its user sees. */
export class Phone {
  page!: Page;
  /** What on the pages so far kept somebody out. */
  readonly barriers: string[] = [];
  private readonly checkedPages = new Set<string>();
  private lastAnswer = 0;

  static async start(browser: Browser, address: string, options: PhoneOptions = {}): Promise<Phone> {
    const { size = { width: 390, height: 844 }, slowdown } = options;
    const context = await browser.newContext({
      viewport: size,
      isMobile: true,
      hasTouch: true,
      locale: 'en-US',
      // What fades or moves would be looked at and tapped halfway.
      reducedMotion: slowdown ? 'no-preference' : 'reduce',
    });
    context.setDefaultTimeout(PATIENCE);
    if (!slowdown) await context.clock.install();
    return new Phone(context, address, slowdown);
  }

  private constructor(
    readonly context: BrowserContext,
    private readonly address: string,
    private readonly slowdown?: number,
  ) {}

  /** Opens the application in a new page. What an earlier one has stored is there. */
  async open(address = this.address): Promise<void> {
    this.page = await this.context.newPage();
    if (this.slowdown) {
      const session = await this.context.newCDPSession(this.page);
      await session.send('Emulation.setCPUThrottlingRate', { rate: this.slowdown });
    }
    await this.page.goto(address);
  }

  async close(): Promise<void> {
    await this.page.close();
  }

  /** Lets seconds go by at once. */
  async wait(seconds: number): Promise<void> {
    await this.context.clock.runFor(seconds * 1000);
  }

  async type(field: string, text: string): Promise<void> {
    const element = this.find('textbox', field);
    await this.waitFor(element);
    await element.fill(text);
  }

  /** Taps an element that no other method finds, and no sooner after the last tap than a finger would. */
  async touch(element: Locator, after = TAP_TIME): Promise<void> {
    await this.pause(after);
    await this.waitFor(element);
    await element.tap();
  }

  async tap(button: string): Promise<void> {
    await this.touch(this.find('button', button));
  }

  async follow(link: string): Promise<void> {
    await this.touch(this.find('link', link));
  }

  async check(box: string): Promise<void> {
    await this.touch(this.find('checkbox', box));
  }

  async turn(toggle: string): Promise<void> {
    await this.touch(this.find('switch', toggle));
  }

  /** Signs a demo user in for the first time, and sets his PIN. */
  async signIn(login: string): Promise<void> {
    await this.type('Login:', login);
    await this.type('Password:', DEMO_PASSWORD);
    await this.tap('Sign In');
    await this.sees('Set PIN');
    await this.enterPin();
    await this.tap('OK!');
  }

  async enterPin(pin = PIN): Promise<void> {
    await this.pause(TAP_TIME);
    for (const digit of pin) await this.touch(this.find('button', digit), DIGIT_TIME);
  }

  /** Reads a message or a question that stands in front of the page, and taps an answer. */
  async answer(message: string, answer = 'OK!'): Promise<void> {
    const dialog = this.page.getByRole('alertdialog').filter({ hasText: message });
    await this.waitFor(dialog);
    // It takes no tap before anybody can have read it.
    await dialog.evaluate((shown) => Promise.all(shown.getAnimations().map(({ finished }) => finished)));
    await delay(Math.max(this.lastAnswer + DOUBLE_TAP_TIME - Date.now(), 0));
    await this.touch(dialog.getByRole('button', { name: answer, exact: true }));
    this.lastAnswer = Date.now();
  }

  async sees(...texts: (string | RegExp)[]): Promise<void> {
    for (const text of texts) {
      const element = this.page.getByText(text, { exact: true }).filter({ visible: true });
      await this.waitFor(element, Number.POSITIVE_INFINITY);
      await element.first().waitFor();
    }
    if (!this.slowdown) await this.checkPage();
  }

  /** Looks at each page once. */
  private async checkPage(): Promise<void> {
    const id = await this.page.evaluate(() => document.querySelector('[data-i-page]:not([hidden])')?.id);
    if (!id || this.checkedPages.has(id)) return;
    this.checkedPages.add(id);
    this.barriers.push(...(await checkAccess(this.page)).map((barrier) => `${id}: ${barrier}`));
  }

  private find(role: 'button' | 'checkbox' | 'link' | 'switch' | 'textbox', name: string): Locator {
    return this.page.getByRole(role, { name, exact: true }).filter({ visible: true });
  }

  /**
   * Lets the time go by until an element is there. As a rule it is the only one: a page that was left may stand for
   * another moment, with a control of the same name.
   */
  private async waitFor(element: Locator, most = 1): Promise<void> {
    const end = Date.now() + PATIENCE;
    const isThere = (count: number) => count > 0 && count <= most;
    while (!isThere(await element.count()) && Date.now() < end) await this.pause(STEP);
  }

  private pause(milliseconds: number): Promise<void> {
    return this.slowdown ? delay(milliseconds) : this.context.clock.runFor(milliseconds);
  }
}
