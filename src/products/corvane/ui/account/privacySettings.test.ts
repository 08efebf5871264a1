import $ from 'jquery';
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { Strings } from '#core/resources/Strings';
import type { PasswordLifeTimeEditorControl } from '#core/ui/account/PasswordLifeTimeEditorControl';
import { isOpen, open, signIn, startApplication, tap } from '#products/corvane/application/running.fixture';

const DAY = 1;
const MONTH = 2;
const YEAR = 3;

let running: Awaited<ReturnType<typeof startApplication>>;
let initial: Awaited<ReturnType<typeof readStored>>;

beforeAll(async () => {
  running = await startApplication({
    pinPage: 'Page',
    optionsPage: 'Options',
    passwordLifeTimePage: 'PasswordLifeTimeEditor',
  });
  await signIn('anna.berg');
  initial = await readStored();
});

beforeEach(() => commands.repair(running.service));

const getNumber = () => Number(running.app.getUser().getAccountId());
const readStored = async () => (await commands.readWorld(running.service)).privacySettings[getNumber()];
type Changes = NonNullable<
  NonNullable<Parameters<typeof commands.changeWorld>[1]['privacySettings']>[number]
>;
const store = (settings: Changes) =>
  commands.changeWorld(running.service, { privacySettings: { [getNumber()]: settings } });

/** The page, with what is stored now. */
const openSettings = async () => {
  await open('optionsPage');
  await open('passwordLifeTimePage');
  await expect.poll(() => $('#passwordLifeTimePage [inert]').length).toBe(0);
};

const get = (id: string) => $(`#passwordLifeTimePage #${id}`);
const choose = (id: string) => get(id).trigger('vmousedown').trigger('vmouseup').trigger('vclick');
const type = (id: string, value: string | number) => get(id).val(value).trigger('input').trigger('change');
const canSave = () => get('saveButton').attr('data-state') !== 'disabled';
const readQuestion = () => $('dialog p').text().split('experience.')[1]?.trim();

test('whoever shortens the life of his data is told what he loses, and decides', async () => {
  await openSettings();
  type('settingsForDataLifeTimeInput', 20);
  type('settingsForDataLifeDateTimeChooser', MONTH);
  const before = await readStored();
  await tap('Save');
  await expect.poll(readQuestion).toBe('Warning! All data older than 20 M will be lost.\nProceed?');
  await tap('No');
  expect(await readStored()).toEqual(before);

  await tap('Save');
  await tap('Yes');
  await isOpen('optionsPage');
  const { settingsfordatalifetime } = before;
  expect(await readStored()).toEqual({
    ...before,
    settingsfordatalifetime: { ...settingsfordatalifetime, datalifetime: 20, interval: MONTH },
  });
});

test('a lifetime that he did not save in the end is not sent along with the default', async () => {
  await store(initial);
  await openSettings();
  type('settingsForDataLifeTimeInput', 4);
  await tap('Save');
  await tap('No');
  choose('settingsForDataLifeTimeDefaultRadio');
  await tap('Save');
  await tap('Yes');
  await isOpen('optionsPage');
  const { settingsfordatalifetime } = initial;
  expect(await readStored()).toEqual({
    ...initial,
    settingsfordatalifetime: { ...settingsfordatalifetime, iscustom: false },
  });
});

test('what is chosen outlasts the PIN lock', async () => {
  await store(initial);
  await openSettings();
  type('settingsForDataLifeTimeInput', 4);
  await open('pinPage');
  running.app.getPinManager().validate('1234');
  await open('passwordLifeTimePage');
  expect(get('settingsForDataLifeTimeInput').val()).toBe('4');
});

const CUSTOM = { iscustom: true, readonly: false };
const LOCKED = { readonly: true };

test.each<[string, Changes, tapped: string[], typed: [string, string | number][], isSavable: boolean]>([
  ['480 minutes', {}, ['positionFrequencyRadio'], [['positionFrequencyInput', 480]], true],
  ['481 minutes', {}, ['positionFrequencyRadio'], [['positionFrequencyInput', 481]], false],
  [
    'the default in place of 481 minutes',
    { positionsfrequency: { ...CUSTOM, positionsfrequency: 481 } },
    ['positionFrequencyDefaultRadio'],
    [],
    true,
  ],
  ['121 of 120 days', { settingsfordatalifetime: { maxdays: 120 } }, [], dataLifeTime(121, DAY), false],
  ['121 months', { settingsfordatalifetime: { maxmonths: 200 } }, [], dataLifeTime(121, MONTH), true],
  ['6 years', {}, [], dataLifeTime(6, YEAR), false],
  ['9999 years', {}, ['passwordLifeTimeRadio'], [['passwordLifeTimeInput', 9999]], true],
  ['no number', {}, ['passwordLifeTimeRadio'], [['passwordLifeTimeInput', '']], false],
  [
    'nothing that he may change',
    { positionsfrequency: LOCKED, settingsfordatalifetime: LOCKED, settingsforpasswordlifetime: LOCKED },
    ['positionFrequencyRadio'],
    [],
    false,
  ],
])('whether %s can be saved', async (_, settings, tapped, typed, isSavable) => {
  await store({ ...structuredClone(initial), ...settings });
  await openSettings();
  for (const id of tapped) choose(id);
  for (const [id, value] of typed) type(id, value);
  await expect.poll(canSave).toBe(isSavable);
});

function dataLifeTime(value: number, unit: number): [string, number][] {
  return [
    ['settingsForDataLifeDateTimeChooser', unit],
    ['settingsForDataLifeTimeInput', value],
  ];
}

test('the default lifetime takes the place of his own, and units without a limit are closed', async () => {
  await store(initial);
  await openSettings();
  choose('settingsForDataLifeTimeDefaultRadio');
  expect(get('settingsForDataLifeTimeInput').val()).toBe('5');

  await store({ settingsfordatalifetime: { maxyears: 0, maxmonths: 0 } });
  await openSettings();
  const options = get('settingsForDataLifeDateTimeChooser').find<HTMLOptionElement>('option').get();
  expect(options.map(({ disabled }) => disabled)).toEqual([false, true, true]);
  expect(canSave()).toBe(false);
  type('settingsForDataLifeDateTimeChooser', DAY);
  expect(canSave()).toBe(true);
});

test('what fails can be tried again, and the next user finds nothing of the last', async () => {
  await openSettings();
  type('passwordLifeTimeInput', 77);
  running.app.changeUser();
  await signIn('paul.lind');
  await commands.breakNext(running.service, 'privacysettingsget.aspx', 'cut');
  await openSettings();
  await tap('OK!');
  expect([get('privacyContainer').is(':visible'), canSave()]).toEqual([false, false]);
  await tap('Try again');
  await expect.poll(() => get('passwordLifeTimeInput').val()).toBe('6');

  await commands.breakNext(running.service, 'privacysettingsupdate.aspx', { status: 500 });
  choose('passwordLifeTimeRadio');
  await tap('Save');
  await tap('Yes');
  await expect.poll(() => $('dialog p').text()).toBe('Error while processing!');
  await tap('OK!');
  expect([running.container.getActivePageId(), canSave()]).toEqual(['passwordLifeTimePage', true]);
});

test('a language with three plurals has the unit in the one that goes with its count', async () => {
  await Strings.setLocale('ru_RU');
  const form = get('passwordLifeTimeEditorControl').iui<PasswordLifeTimeEditorControl>()!;
  expect([1, 2, 5, 11, 21, 112].map((count) => form.getDayString(count))).toEqual([
    'день',
    'дня',
    'дней',
    'дней',
    'день',
    'дней',
  ]);
  expect([form.getMonthString(3), form.getYearString(10)]).toEqual(['месяца', 'лет']);
  await Strings.setLocale('en_US');
});
