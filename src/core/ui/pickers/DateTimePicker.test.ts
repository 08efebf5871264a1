import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { cdp } from 'vitest/browser';
import { appDomain } from '#core/system/appDomain';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import '#core/ui/common/List';
import '#core/ui/common/ListRow';
import { build, tapControl } from '#core/ui/common/page.fixture';
import type { DatePicker } from './DatePicker';
import './DatePicker';
import type { DateTimePicker } from './DateTimePicker';
import './DateTimePicker';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

const setTimeZone = (timezoneId: string) => cdp().send('Emulation.setTimezoneOverride', { timezoneId });
const rest = () => void vi.runAllTimers();
const list = (picker: BaseUIControl, id: string) => picker.ui<List>(id)!;
const rows = (picker: BaseUIControl, id: string) =>
  list(picker, id)
    .jq('date')
    .get()
    .map((element) => element.textContent);
const tapRow = (picker: BaseUIControl, id: string, index: number) => {
  tapControl(list(picker, id).getRow(index)!);
  rest();
};

beforeAll(async () => {
  // The clocks go forward there on 30 March and back on 26 October 2025, each in the night to a Sunday.
  await setTimeZone('Europe/Berlin');
  appDomain.strings = {
    DATE_PICKER_DATE: (day: number) => new Date(day).toString().slice(0, 21),
    DATE_TIME_PICKER_TIME_2HOURS: (minutes: number) => String(minutes / 60),
  };
  const row = '<i id="row" data-class="ListRow" data-set="withCheckBox"><b id="date"></b></i>';
  appDomain.skins = {
    listDatePicker: `<div><div id="rows">${row}</div></div>`,
    datePicker: '<div><div id="dateList" data-class="List" data-set="datePicker"></div></div>',
    dateTimePicker:
      '<div><div id="datePicker" data-class="DatePicker"></div><div id="timeList" data-class="List" data-set="datePicker"></div></div>',
  };
});

afterAll(() => setTimeZone(''));

beforeEach(() => {
  vi.useFakeTimers();
  vi.setSystemTime(new Date(2025, 3, 2, 14, 37));
});

afterEach(() => {
  rest();
  vi.useRealTimers();
});

function buildDays(): { picker: DatePicker; changes: (Date | undefined)[] } {
  const [picker] = build<DatePicker>('<div data-class="DatePicker"></div>');
  const changes: (Date | undefined)[] = [];
  picker.on('DATE_CHANGED', (_, date) => void changes.push(date));
  return { picker, changes };
}

function buildTimes(): { picker: DateTimePicker; changes: (Date | undefined)[] } {
  const [picker] = build<DateTimePicker>('<div data-class="DateTimePicker"></div>');
  const changes: (Date | undefined)[] = [];
  picker.on('DATE_TIME_CHANGED', (_, date) => void changes.push(date));
  picker.setMinutesStep(60);
  picker.setTimeAgo(30 * DAY);
  rest();
  return { picker, changes };
}

test.each([
  { timeAgo: HOUR, count: 1, last: 'Wed Apr 02 2025 00:00' },
  { timeAgo: DAY, count: 2, last: 'Tue Apr 01 2025 00:00' },
  { timeAgo: 30 * DAY, count: 31, last: 'Mon Mar 03 2025 00:00' },
  { timeAgo: 400 * DAY, count: 401, last: 'Tue Feb 27 2024 00:00' },
])('$timeAgo ms back are $count days, each at its midnight, today first', ({ timeAgo, count, last }) => {
  const { picker } = buildDays();
  picker.setTimeAgo(timeAgo);
  picker.setToDate(new Date(2020, 1, 1));
  rest();
  const days = rows(picker, 'dateList');
  expect([days.length, new Set(days).size, days[0], days.at(-1)]).toEqual([
    count,
    count,
    'Wed Apr 02 2025 00:00',
    last,
  ]);
});

test('a first day takes the place of the length, and the caller keeps his dates', () => {
  const { picker } = buildDays();
  const [from, to] = [new Date(2025, 0, 1, 8), new Date(2025, 0, 3, 8)];
  picker.setTimeAgo(DAY);
  picker.setFromDate(from);
  picker.setToDate(to);
  rest();
  expect(rows(picker, 'dateList')).toHaveLength(3);
  expect([from.getHours(), to.getHours()]).toEqual([8, 8]);
  picker.setFromDate(undefined);
  rest();
  expect(rows(picker, 'dateList')).toEqual([]);
});

test('a tapped day is told once and stays picked when the rows are made anew', () => {
  const { picker, changes } = buildDays();
  picker.setTimeAgo(5 * DAY);
  rest();
  tapRow(picker, 'dateList', 3);
  expect(changes).toEqual([new Date(2025, 2, 30)]);
  picker.setTimeAgo(6 * DAY);
  rest();
  expect(list(picker, 'dateList').getSelectedIndex()).toBe(3);
  picker.setTimeAgo(DAY);
  rest();
  picker.setDate(undefined);
  expect(list(picker, 'dateList').getSelectedIndex()).toBe(-1);
  expect(picker.getDate()).toEqual(new Date(2025, 2, 30));
  expect(changes).toHaveLength(1);
});

test('a moment moves to the start of its step', () => {
  const { picker, changes } = buildTimes();
  expect(rows(picker, 'timeList')).toEqual(Array.from({ length: 24 }, (_, hour) => String(hour)));
  picker.setDate(new Date(2025, 3, 1, 14, 37));
  expect(picker.getDate()).toEqual(new Date(2025, 3, 1, 14));
  expect(list(picker, 'timeList').getSelectedIndex()).toBe(14);
  expect(list(picker, 'datePicker').ui<List>('dateList')!.getSelectedIndex()).toBe(1);
  picker.setMinutesStep(25);
  rest();
  expect(rows(picker, 'timeList')).toHaveLength(58);
  expect(picker.getDate()).toEqual(new Date(2025, 3, 1, 13, 45));
  expect(changes).toEqual([]);
});

test('a tapped day keeps the time, also when the phone was turned; a time without a day is no moment', async () => {
  const { picker, changes } = buildTimes();
  tapRow(picker, 'timeList', 7);
  expect([picker.getDate(), changes]).toEqual([undefined, []]);
  const [element] = picker.get$Dom().css('width', 200);
  await new Promise((resolve) => new ResizeObserver(resolve).observe(element));
  tapRow(picker, 'dateList', 1);
  expect(changes).toEqual([new Date(2025, 3, 1, 7)]);
  picker.setDate(undefined, { trigger: true });
  expect(changes).toEqual([new Date(2025, 3, 1, 7), undefined]);
  expect(list(picker, 'timeList').getSelectedIndex()).toBe(-1);
});

test.each([
  { day: '30 March', date: [2025, 2, 30], tapped: 15, hour: 15 },
  { day: '26 October', date: [2025, 9, 26], tapped: 15, hour: 15 },
  { day: '30 March, in the hour that is left out', date: [2025, 2, 30], tapped: 2, hour: 3 },
])('$day: the time of the row is the time of the clock', ({ date: [year, month, day], tapped, hour }) => {
  const { picker } = buildTimes();
  picker.setDate(new Date(year, month, day, 12, 10));
  expect(picker.getDate()).toEqual(new Date(year, month, day, 12));
  tapRow(picker, 'timeList', tapped);
  expect(picker.getDate()).toEqual(new Date(year, month, day, hour));
  expect(list(picker, 'timeList').getSelectedIndex()).toBe(hour);
});
