import { chromium } from 'playwright';
import { expect, inject, onTestFinished } from 'vitest';
import { type Service, startService } from '../service/Service';
import { Phone } from './Phone';

export interface Journey {
  phone: Phone;
  /** A service of the journey's own, which also hands out the built application. */
  service: Service;
}

/** Starts what a journey through the whole application needs. Of one that fails, a picture shows how far it came. */
export async function startJourney(folder = inject('client')): Promise<Journey> {
  const service = await startService({ folder });
  const browser = await chromium.connect(inject('browser'));
  const phone = await Phone.start(browser, service.url);
  const errors: string[] = [];
  phone.context.on('weberror', (error) => errors.push(String(error.error())));
  // What goes wrong in a timer or a control is written to the console.
  phone.context.on('console', (message) => {
    const text = message.text();
    if (/Error: |Content Security Policy/.test(text)) errors.push(text);
  });
  onTestFinished(async ({ task }) => {
    if (task.result?.state === 'fail') {
      await phone.page.screenshot({ path: `pictures/failed - ${task.name}.png` });
    }
    await browser.close();
    await service.stop();
    expect([...errors, ...phone.barriers]).toEqual([]);
  });
  return { phone, service };
}
