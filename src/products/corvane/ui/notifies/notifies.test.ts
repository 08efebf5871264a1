import $ from 'jquery';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { Deferred } from '#core/base/Deferred';
import { GeoPoint } from '#core/math/GeoPoint';
import type { RequestFailure } from '#core/net/RequestFailure';
import { NotifyEditor } from '#core/notifies/NotifyEditor';
import { NotifyTypes } from '#core/notifies/NotifyTypes';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { tapControl } from '#core/ui/common/page.fixture';
import type { DayTimePicker } from '#core/ui/notifies/DayTimePicker';
import { DayUtils } from '#core/utils/DayUtils';
import { Types } from '#core/utils/measurement/Types';
import { ZoneTypes } from '#core/zones/ZoneTypes';
import {
  isOpen,
  open,
  selectTracker,
  settle,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';

const { service, app, uiManager, container } = await startApplication(
  { optionsPage: 'Page', pinPage: 'Pin' },
  ['places'],
);

const getPage = () => container.getActivePage() as unknown as BaseUIControl;
const readTexts = (id: string) =>
  getPage()
    .findJQ(`[id=${id}]`)
    .get()
    .filter((one) => one.checkVisibility())
    .map((one) => one.textContent);
const canSave = () => !getPage().ui('saveButton')!.getDisabled();

function press(control: BaseUIControl | undefined): Promise<void> {
  tapControl(control!);
  return settle();
}

const choose = (listId: string, index: number) => press(getPage().ui(listId)!.findUI(`[id=row${index}]`)[0]);
const chooseType = (type: number) => choose('typeList', NotifyTypes.getSupportedTypes().indexOf(type));
const type = (id: string, text: string) => getPage().findJQ(`#${id}`).val(text).trigger('input');

async function readStored() {
  const { rules, accounts } = await commands.readWorld(service);
  return rules[accounts['anna.berg'].accountId];
}

async function openRule(index: number): Promise<void> {
  await choose('notifyListControl', index);
  await isOpen('notifyDetailsPage');
}

async function save(): Promise<void> {
  await expect.poll(canSave).toBe(true);
  await press(getPage().ui('saveButton'));
  await isOpen('notifyListPage');
}

beforeEach(async () => {
  await signIn('anna.berg');
  selectTracker(0);
  await open('notifyListPage');
  await expect.poll(() => readTexts('name').length).toBeGreaterThan(1);
  return async () => {
    vi.restoreAllMocks();
    await open('optionsPage');
    app.changeUser();
  };
});

test('a rule that is opened and saved stays as it was, its seconds, its zone and its hours too', async () => {
  const [first, ...others] = await readStored();
  const { accountId } = (await commands.readWorld(service)).accounts['anna.berg'];
  const before = [{ ...first, duration: 90 }, ...others];
  await commands.changeWorld(service, { rules: { [accountId]: before } });
  await app.getNotifyManager!().load();
  await openRule(0);
  await expect.poll(() => readTexts('condition')).toEqual(['Faster than 130 km/h']);
  expect(getPage().findJQ('#durationValueInput').val()).toBe('2');
  await save();
  await openRule(1);
  await expect.poll(() => readTexts('condition')).toEqual(['Leaves Home']);
  expect(readTexts('typeList')).toEqual([]);
  await save();
  expect(await readStored()).toEqual(before);
});

test('a notice leaves no name out, and nobody is told that his zone is gone without knowing', async () => {
  const [first, second] = await readStored();
  const { accountId, services } = (await commands.readWorld(service)).accounts['anna.berg'];
  const silent = { ...second!, notice: { ...second!.notice, message: '' } };
  await commands.changeWorld(service, { rules: { [accountId]: [first!, silent] } });
  const reopen = async () => {
    app.changeUser();
    await signIn('anna.berg');
    selectTracker(0);
    await open('notifyListPage');
  };
  await commands.breakEvery(service, 'gz_geozone_get', { status: 500 });
  await reopen();
  await expect.poll(() => readTexts('name')[1]).toBe('Leaves …');
  await openRule(1);
  await save();
  expect((await readStored())[1]!.notice.message).toBe('');
  await press(getPage().ui('addButton'));
  await isOpen('notifyDetailsPage');
  await chooseType(NotifyTypes.TYPE_ZONE);
  await expect.poll(() => readTexts('text')).toContain('Connection error. Check the network settings.');
  await commands.repair(service);
  await press(getPage().ui('zoneListControl')!.ui('retryButton'));
  await expect.poll(() => readTexts('zoneListControl')[0]).toContain('Harbour');

  await commands.changeWorld(service, { accounts: { 'anna.berg': { services: { GeozoneQuantity: 0 } } } });
  await reopen();
  await expect.poll(() => readTexts('name')[1]).toBe('Zone');
  await commands.changeWorld(service, {
    rules: { [accountId]: [first!, second!] },
    accounts: { 'anna.berg': { services } },
  });
});

test('a person says what he wants to be told, and takes it back', async () => {
  const before = await readStored();
  await press(getPage().ui('addButton'));
  await isOpen('notifyDetailsPage');
  expect(canSave()).toBe(false);
  await chooseType(NotifyTypes.TYPE_SPEED);
  await expect.poll(() => getPage().ui('subTypeList')).toBeTruthy();
  await choose('subTypeList', 1);
  type('speedValueInput', '19,5');
  await press(getPage().ui('durationCheckBox'));
  await expect.poll(canSave).toBe(false);
  type('durationValueInput', '10');
  await save();
  const [made] = (await readStored()).slice(before.length);
  expect(made).toMatchObject({
    type: NotifyTypes.TYPE_SPEED,
    side: NotifyTypes.SUB_TYPE_DEC,
    value: '19.5',
    vehicles: [app.getTracker()!.getImei()],
    duration: 600,
    notice: { byPush: true, message: 'Slower than 19.5 km/h for 10 min' },
  });
  expect(readTexts('name').at(-1)).toBe(made.notice.message);

  await openRule(before.length);
  await press(getPage().ui('removeButton'));
  document.querySelector<HTMLElement>('dialog button')!.click();
  await isOpen('notifyListPage');
  expect(await readStored()).toEqual(before);
});

test('what is said of a rule outlasts the PIN lock', async () => {
  await openRule(0);
  type('durationValueInput', '7');
  await open('pinPage');
  app.getPinManager().validate('1234');
  await open('notifyDetailsPage');
  expect(getPage().findJQ('#durationValueInput').val()).toBe('7');
  await save();
  expect((await readStored())[0]).toMatchObject({ duration: 420 });
});

test('a rule that is saved behind the PIN page leads back to the list', async () => {
  await openRule(0);
  await commands.breakNext(service, 'event_update', 'late');
  await expect.poll(canSave).toBe(true);
  const commit = vi.spyOn(NotifyEditor.prototype, 'commit');
  await press(getPage().ui('saveButton'));
  await open('pinPage');
  await commands.repair(service);
  await expect.poll(() => commit.mock.results[0]!.value.state()).toBe('resolved');
  app.getPinManager().validate('1234');
  container.setActivePageId('notifyDetailsPage');
  await isOpen('notifyListPage');
});

test('who comes back to a rule while it is saved is led on all the same', async () => {
  await openRule(0);
  await commands.breakNext(service, 'event_update', 'late');
  await expect.poll(canSave).toBe(true);
  await press(getPage().ui('saveButton'));
  for (const [go, pageId] of [
    [-1, 'notifyListPage'],
    [1, 'notifyDetailsPage'],
  ] as const) {
    history.go(go);
    await expect.poll(() => container.getActivePageId()).toBe(pageId);
  }
  await commands.repair(service);
  await expect.poll(() => container.getActivePageId()).toBe('notifyListPage');
});

test('after a failure the user can think again', async () => {
  const { length } = await readStored();
  await press(getPage().ui('addButton'));
  await isOpen('notifyDetailsPage');
  await chooseType(NotifyTypes.TYPE_ZONE);
  await expect.poll(() => readTexts('zoneListControl')[0]).toContain('Harbour');
  await choose('subTypeList', 1);
  await choose('zoneListControl', 0);
  await expect.poll(canSave).toBe(true);
  await commands.breakNext(service, 'event_create', { status: 500 });
  await press(getPage().ui('saveButton'));
  await expect
    .poll(() => document.querySelector('dialog p')?.textContent)
    .toBe('Connection error. Check the network settings.');
  document.querySelector<HTMLElement>('dialog button')!.click();
  expect(await readStored()).toHaveLength(length);
  await chooseType(NotifyTypes.TYPE_STOP);
  await save();
  expect((await readStored()).at(-1)).toMatchObject({ type: NotifyTypes.TYPE_STOP, side: 0, value: '0' });
});

test('a zone that is still being drawn is not offered: the service would not know it', async () => {
  const zones = app.getZoneManager!();
  const zone = zones.createZone({ type: ZoneTypes.POLYGON, name: 'Sketch' }, true)!;
  await zones.addZone(zone);
  await press(getPage().ui('addButton'));
  await isOpen('notifyDetailsPage');
  await chooseType(NotifyTypes.TYPE_ZONE);
  await expect.poll(() => readTexts('zoneListControl')[0]).toContain('Harbour');
  expect(readTexts('zoneListControl')[0]).not.toContain('Sketch');
  const editor = zone.createEditor();
  editor.setPoints([new GeoPoint(9.9, 53.5), new GeoPoint(9.95, 53.5), new GeoPoint(9.9, 53.6)]);
  await editor.commit();
  await expect.poll(() => readTexts('zoneListControl')[0]).toContain('Sketch');
  await zones.deleteZone(zone);
});

test('of many vehicles, the one that a rule is about is in sight', async () => {
  app.changeUser();
  await signIn('fleet.large');
  const tracker = app.getTrackerManager().getTrackers().toArray()[500];
  app.setTracker(tracker);
  await open('optionsPage');
  await open('notifyListPage');
  await press(getPage().ui('addButton'));
  await isOpen('notifyDetailsPage');
  const rows = getPage().findJQ('#trackerListControl #rows')[0];
  const findTop = () => rows.querySelector('[aria-selected=true]')!.getBoundingClientRect().top;
  expect(rows.querySelector('[aria-selected=true]')!.textContent).toContain(tracker.getName());
  await expect.poll(() => Math.abs(findTop() - rows.getBoundingClientRect().top)).toBeLessThan(60);
});

test('whoever was signed in again finds the vehicles of a rule ticked as before', async () => {
  const readTicked = () =>
    getPage()
      .findJQ('#trackerListControl [aria-selected=true] #name')
      .get()
      .map((name) => name.textContent);
  await openRule(0);
  const before = readTicked();
  expect(before).toHaveLength(2);
  await open('optionsPage');
  const manager = app.getTrackerManager();
  uiManager.reEnterUser();
  await expect.poll(() => app.getTrackerManager() !== manager).toBe(true);
  await expect.poll(() => app.getTrackerManager().getTrackers().getLength()).toBe(3);
  await open('notifyListPage');
  await expect.poll(() => readTexts('name').length).toBeGreaterThan(1);
  await openRule(0);
  expect(readTicked()).toEqual(before);
  expect(canSave()).toBe(true);
});

test('who opens another rule before the first is saved can save that too', async () => {
  await openRule(0);
  type('durationValueInput', '8');
  await commands.breakNext(service, 'event_update', 'late');
  await press(getPage().ui('saveButton'));
  await open('notifyListPage');
  await openRule(1);
  await commands.repair(service);
  await expect.poll(async () => (await readStored())[0]!.duration).toBe(480);
  await settle();
  await press(getPage().ui('durationCheckBox'));
  type('durationValueInput', '9');
  await save();
  expect((await readStored())[1]).toMatchObject({ duration: 540 });
});

test('who has gone elsewhere is told what could not be saved', async () => {
  const save = new Deferred<[string], RequestFailure>();
  vi.spyOn(NotifyEditor.prototype, 'commit').mockReturnValue(save.promise());
  await press(getPage().ui('addButton'));
  await isOpen('notifyDetailsPage');
  await chooseType(NotifyTypes.TYPE_STOP);
  await expect.poll(canSave).toBe(true);
  await press(getPage().ui('saveButton'));
  await open('optionsPage');
  save.reject(undefined, 'error', 5);
  expect($('dialog h2').text()).toBe('New alert');
  document.querySelector('dialog')!.close();
});

test('nobody reads on the pages what the last user wanted to be told', async () => {
  const readPages = () => {
    const pages = $('#notifyListPage, #notifyDetailsPage');
    return [
      pages.text(),
      ...pages
        .find<HTMLInputElement>('input')
        .get()
        .map(({ value }) => value),
    ].join();
  };
  await openRule(1);
  await expect.poll(readPages).toMatch(/Leaves Home.*anna\.berg@/s);
  await open('optionsPage');
  app.changeUser();
  expect(readPages()).not.toMatch(/Leaves Home|anna\.berg@|Silver estate/);
});

test('who has left the rules is not told that they could not be loaded', async () => {
  const alert = vi.spyOn(app.getUIManager(), 'alertHttpError');
  const load = new Deferred<[], RequestFailure>();
  await open('optionsPage');
  vi.spyOn(app.getNotifyManager!(), 'load').mockReturnValueOnce(load.promise());
  await open('notifyListPage');
  await open('optionsPage');
  load.reject(undefined, 'httpError', 500);
  expect(alert).not.toHaveBeenCalled();
});

test('who thinks in miles says speeds in miles', async () => {
  app.getMeasurementManager!()!.setSelected(Types.US);
  await press(getPage().ui('addButton'));
  await isOpen('notifyDetailsPage');
  await chooseType(NotifyTypes.TYPE_SPEED);
  await expect.poll(() => readTexts('speedUnit')).toEqual(['mph']);
  type('speedValueInput', '50');
  await expect.poll(canSave).toBe(true);
  await commands.breakNext(service, 'event_create', { status: 500 });
  await press(getPage().ui('saveButton'));
  await expect.poll(() => document.querySelector('dialog')).toBeTruthy();
  document.querySelector<HTMLElement>('dialog button')!.click();
  // Who looks at another type meanwhile finds the speed as he has said it.
  await chooseType(NotifyTypes.TYPE_STOP);
  await chooseType(NotifyTypes.TYPE_SPEED);
  await expect.poll(() => getPage().findJQ('#speedValueInput').val()).toBe('50');
  await save();
  expect((await readStored()).at(-1)).toMatchObject({ value: '80' });
  expect(readTexts('name').at(-1)).toBe('Faster than 50 mph');
  app.getMeasurementManager!()!.setSelected(Types.SI);
});

test('what could not be kept as it was said can not be saved, and its user is led there', async () => {
  await openRule(1);
  await expect.poll(canSave).toBe(true);
  const picker = getPage().ui<DayTimePicker>('dayTimePicker')!;
  const cases: [days: number, from: number | null, to: number | null, wrong?: string][] = [
    [0x1f, null, null],
    [0x1f, 22 * 60, null, 'To'],
    [0x1f, 22 * 60, 6 * 60],
    [0x1f, 22 * 60, 0, 'To'],
    [0x1f, null, 6 * 60, 'From'],
    // No row shows it.
    [0x1f, 7 * 60 + 45, 9 * 60],
    [0, 8 * 60, 9 * 60, 'Days'],
  ];
  for (const [days, from, to, wrong] of cases) {
    picker.setFromTime(from);
    picker.setToTime(to);
    picker.setSelectedDays(DayUtils.parseFromFlags(days));
    picker.trigger('DAY_TIME_CHANGED');
    expect([days, from, to, canSave()]).toEqual([days, from, to, !wrong]);
    if (wrong) getPage().ui('saveButton')!.get$Dom()[0]!.click();
    expect(getPage().findJQ('[aria-invalid=true]')[0]?.ariaLabel).toBe(wrong);
    if (wrong) expect(document.activeElement!.closest('[role=listbox]')!.ariaLabel).toBe(wrong);
  }
  await press(getPage().ui('dayTimeCheckBox'));
  expect(canSave()).toBe(true);
  type('emailInput', 'nobody');
  await expect.poll(canSave).toBe(false);
  // Pushed to its side, the switch does what a tap does.
  getPage().ui('emailCheckBox')!.trigger('swipeleft');
  expect(canSave()).toBe(true);
  await choose('trackerListControl', 2);
  expect(canSave()).toBe(false);
});

test('who wonders why he can not save is led to what is missing, and nobody else is bothered', async () => {
  const readMarked = () =>
    getPage()
      .findJQ('[aria-invalid=true]')
      .get()
      .map((field) => field.id || field.parentElement!.id);
  const askWhy = async () => {
    getPage().ui('saveButton')!.get$Dom()[0]!.click();
    await settle();
    return document.activeElement!.closest('[aria-invalid]');
  };
  await press(getPage().ui('addButton'));
  await isOpen('notifyDetailsPage');
  expect(readMarked()).toEqual([]);
  expect((await askWhy())!.ariaLabel).toBe('When to tell you');
  getPage().findJQ('#typeList [role=option]')[0]!.click();
  await settle();
  expect(readMarked()).toEqual([]);
  // Who goes on leaves the limit behind.
  getPage().findJQ('#emailCheckBox')[0]!.click();
  await settle();
  expect(readMarked()).toEqual(['speedValueInput']);
  type('speedValueInput', '120');
  await settle();
  expect((await askWhy())!.id).toBe('emailInput');
  await open('optionsPage');
  await open('notifyListPage');
  await press(getPage().ui('addButton'));
  await isOpen('notifyDetailsPage');
  expect(readMarked()).toEqual([]);
});

test('a screen reader has a name of its own for each list of an alert', async () => {
  await press(getPage().ui('addButton'));
  await isOpen('notifyDetailsPage');
  await chooseType(NotifyTypes.TYPE_ZONE);
  await expect.poll(() => getPage().ui('subTypeList')).toBeTruthy();
  const names = Array.from(getPage().findJQ('[role=listbox]').get(), ({ ariaLabel }) => ariaLabel);
  expect(names).toEqual([...new Set(names)]);
});

test('on a small phone, too, who has chosen what to be told of sees what there is to say about it', async () => {
  onTestFinished(() => screen.viewport(390, 844));
  await screen.viewport(320, 568);
  await press(getPage().ui('addButton'));
  await isOpen('notifyDetailsPage');
  await choose('typeList', 0);
  const [field] = getPage().findJQ('#speedValueInput').get();
  const { x, y } = field!.getBoundingClientRect();
  expect(document.elementFromPoint(x + 9, y + 9)).toBe(field);
});
