import { afterEach, beforeEach, expect, test } from 'vitest';
import { commands, page as screen, userEvent } from 'vitest/browser';
import type { Page } from '#core/ui/common/Page';
import type { RefuelingListControl } from '#core/ui/refueling/RefuelingListControl';
import { writeLocalTime } from '#core/utils/writeLocalTime';
import {
  getPageId,
  isOpen,
  open,
  selectTracker,
  settle,
  signIn,
  startApplication,
  tap,
} from '#products/corvane/application/running.fixture';

const { app, service, container } = await startApplication({}, ['records']);
const getPage = () => container.getPage<Page>('refuelingListPage')!;
const getControl = () => getPage().ui<RefuelingListControl>('refuelingListControl')!;

const asked = (path: string) => commands.readRequests(service, path);
const rows = () => getPage().findJQ('#listRefuelings [data-class=ListRow]').get();
const count = () => app.getRefuelingManager().getRefuelCount();
const field = (name: string) => screen.getByRole('textbox', { name, exact: true });
const range = screen.getByRole('combobox', { name: 'Search by date' });

beforeEach(async () => {
  app.changeUser();
  await signIn('anna.berg');
  selectTracker(0);
  await open('dashboardPage');
  await open('refuelingListPage');
  await expect.poll(() => rows().length).toBeGreaterThanOrEqual(10);
});
afterEach(() => commands.repair(service));

test('older refuellings follow, and who comes back from one finds the list as it was', async () => {
  const manager = app.getRefuelingManager();
  const before = count();
  // Two who want the next page get it once.
  const next = [manager.loadRefuels(10), manager.loadRefuels(10)];
  await Promise.all(next);
  expect(count()).toBe(before + 10);
  expect(rows()).toHaveLength(count());
  // Two vehicles were refuelled on one day, though perhaps not on the last one: that may have begun in between.
  const days = manager.getRefuelList().toArray();
  expect(Math.max(...days.map((day) => day.getRefuelList().getLength()))).toBe(2);

  const requests = (await asked('refuelingsget.aspx')).length;
  rows()[0]!.click();
  await isOpen('refuelingInfoPage');
  const info = container.getPage<Page>('refuelingInfoPage')!;
  expect(info.jq('fuelName').text()).toBe('Super E10');
  expect(info.jq('fuelDateTimeValue').text()).toMatch(/^\d\d:\d\d \d\d\.\d\d\.\d{4}$/);
  container.back();
  await isOpen('refuelingListPage');
  expect([rows().length, (await asked('refuelingsget.aspx')).length]).toEqual([before + 10, requests]);

  rows()[0]!.click();
  await isOpen('refuelingInfoPage');
  app.changeUser();
  expect(rows()).toHaveLength(0);
});

test('a range of days loads at once, until it is cleared; a late page does not get between', async () => {
  await range.click();
  const day = new Date(Date.now() - 30 * 24 * 3600_000).toISOString().slice(0, 10);
  await screen.getByLabelText('From').fill(day);
  await screen.getByLabelText('To').fill(new Date().toISOString().slice(0, 10));
  await commands.breakNext(service, 'refuelingsget.aspx', 'late');
  const late = app.getRefuelingManager().loadRefuels(10);
  await tap('Show');
  await expect.poll(() => rows().length).toBe(5);
  await commands.repair(service);
  await expect.poll(() => late.state()).toBe('rejected');
  expect([count(), getControl().jq('rangeDateRefuelingInput').attr('filled')]).toEqual([5, 'true']);
  const [year, month, ofMonth] = day.split('-');
  expect(getControl().jq('rangeDateRefuelingInput').val()).toMatch(`${ofMonth}.${month}.${year} - `);
  await tap('Clear');
  await expect.poll(() => rows().length).toBeGreaterThanOrEqual(10);
  expect(getControl().jq('rangeDateRefuelingInput').val()).toBe('');
});

test('the keyboard opens the range of days, closes it, and goes on where it was', async () => {
  const isOpen = () => range.element().ariaExpanded === 'true';
  (range.element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  expect(isOpen()).toBe(true);
  await range.click();
  expect(isOpen()).toBe(false);
  await range.click();
  await screen.getByLabelText('From').fill('2026-12-01');
  await tap('Show');
  await expect.poll(() => document.activeElement!.id).toBe('rangeDateRefuelingInput');
});

test.each([
  { amount: undefined, text: '' },
  { amount: 629.3000000000001, text: '629.3 l' },
])('a refuelling of $amount l reads "$text"', async ({ amount, text }) => {
  const { refuelings } = await commands.readWorld(service);
  const one = { ...refuelings.at(-1)!, id: 9999, fuel: 'Hydrogen', amount };
  await commands.changeWorld(service, { refuelings: [...refuelings, one] as typeof refuelings });
  getControl().load();
  const row = () => rows().find((one) => one.textContent!.includes('Hydrogen'));
  await expect.poll(() => row()?.querySelector('#fuelAmount')?.textContent).toBe(text);
  await commands.changeWorld(service, { refuelings });
});

test('the address of one time does not stand for another', async () => {
  await tap('Add a refuelling');
  const report = container.getPage<Page>('refuelingReportPage')!;
  const address = () => report.jq('addressInput').val();
  await expect.poll(address).toContain('Hamburg');
  await commands.breakNext(service, 'get_tracker_position', { status: 500 });
  report.jq('timeInput').val('2026-12-01T10:00').trigger('change');
  expect(address()).toBe('');
  await field('Place').fill('Somewhere else');
  report.jq('timeInput').val('2026-12-02T10:00').trigger('change');
  expect(address()).toBe('Somewhere else');
});

test('the form of the next refuelling begins at its top', async () => {
  await tap('Add a refuelling');
  await isOpen('refuelingReportPage');
  const [area] = container.getPage<Page>('refuelingReportPage')!.findJQ('[data-class=Scroll]');
  area.style.maxHeight = '99px';
  area.scrollTop = 50;
  await new Promise((resolve) => area.addEventListener('scroll', resolve, { once: true }));
  container.back();
  await isOpen('refuelingListPage');
  await tap('Add a refuelling');
  await isOpen('refuelingReportPage');
  expect(area.scrollTop).toBe(0);
  area.style.maxHeight = '';
});

test('who can not save a refuelling is led to what is missing, a time and an amount too', async () => {
  await tap('Add a refuelling');
  await isOpen('refuelingReportPage');
  const report = container.getPage<Page>('refuelingReportPage')!;
  await field('Kind of fuel').fill('Diesel');
  await field('Amount, l').fill('0');
  await field('Price per litre').fill('1.7');
  const askWhy = () => {
    report.jq('saveButton')[0]!.click();
    return document.activeElement!.id;
  };
  expect(askWhy()).toBe('fuelAmountInput');
  await field('Amount, l').fill('40,');
  // What can be saved is not called wrong.
  await expect.poll(() => report.jq('fuelAmountInput').attr('aria-invalid')).toBe('false');
  report.jq('timeInput').val('').trigger('change');
  expect(askWhy()).toBe('timeInput');
});

test('a refuelling is added once, to the vehicle for which it was begun', async () => {
  const [estate, van] = app.getTrackerManager().getTrackers().toArray();
  await tap('Add a refuelling');
  await isOpen('refuelingReportPage');
  const report = container.getPage<Page>('refuelingReportPage')!;
  expect(report.jq('vehicleName').text()).toBe(estate!.getName());
  await expect.poll(() => report.jq('addressInput').val()).toContain('Hamburg');
  await field('Kind of fuel').fill('Diesel');
  await field('Amount, l').fill('40,5');
  await field('Price per litre').fill('1.7');
  // When summer time ends, the text of an hour that comes twice means the first.
  report.jq('timeInput').val(writeLocalTime(new Date(Date.now() - 3_600_000)));
  app.setTracker(van!);
  await commands.breakNext(service, 'refuelingadd.aspx', { status: 500 });
  await tap('Save');
  await screen.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  await tap('Save');
  await expect.poll(async () => (await asked('refuelingadd.aspx')).length).toBe(2);
  const [, { fields }] = (await asked('refuelingadd.aspx')) as [object, { fields: { eventdate: string } }];
  expect(Date.now() / 1000 - Number(fields.eventdate)).toBeLessThan(1800);
  expect(fields).toMatchObject({
    contractid: String(estate!.getProfileId()),
    fuelamount: '40.5',
    fuelprice: '1.7',
    address: expect.stringContaining('Hamburg'),
    latitude: expect.stringMatching(/^53\./),
  });
});

test('who comes back while a refuelling is being added, or after, adds no second one', async () => {
  const count = async () => (await asked('refuelingadd.aspx')).length;
  const before = await count();
  const report = container.getPage<Page>('refuelingReportPage')!;
  await tap('Add a refuelling');
  await isOpen('refuelingReportPage');
  await field('Kind of fuel').fill('Diesel');
  await field('Amount, l').fill('30');
  await field('Price per litre').fill('1.7');
  await commands.breakNext(service, 'refuelingadd.aspx', 'late');
  await tap('Save');
  await open('dashboardPage');
  await open('refuelingReportPage');
  expect(report.jq('saveButton').prop('inert')).toBe(true);
  await commands.repair(service);
  await screen.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  await isOpen('dashboardPage');
  expect([await count(), document.querySelector('dialog')]).toEqual([before + 1, null]);
  const comeBack = async () => {
    await open('dashboardPage');
    container.setActivePageId('refuelingReportPage');
    await settle();
    return getPageId();
  };
  await expect.poll(comeBack).toBe('dashboardPage');
});
