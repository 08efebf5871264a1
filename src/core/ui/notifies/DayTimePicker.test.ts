import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { appDomain } from '#core/system/appDomain';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import '#core/ui/common/Label';
import '#core/ui/common/List';
import '#core/ui/common/ListRow';
import '#core/ui/common/Scroll';
import '#core/ui/common/Container';
import { build, tapControl } from '#core/ui/common/page.fixture';
import { DayUtils } from '#core/utils/DayUtils';
import type { DayPicker } from './DayPicker';
import type { DayTimePicker } from './DayTimePicker';
import './DayTimePicker';
import './DayPicker';
import './TimePicker';
import type { TimePicker } from './TimePicker';

const files = import.meta.glob<string>('./*.html', { query: '?raw', import: 'default', eager: true });
const nameOf = (path: string) => /(\w+)\.html$/.exec(path)![1];

const rest = () => void vi.runAllTimers();
const getList = (picker: BaseUIControl, id: string) => picker.ui<List>(id)!;
const countRows = (picker: TimePicker) => getList(picker, 'fromTimeList').findJQ('[role=option]').length;
const tapRow = (picker: BaseUIControl, id: string, index: number) => {
  tapControl(getList(picker, id).getRow(index)!);
  rest();
};

beforeEach(() => {
  vi.useFakeTimers();
  appDomain.skins = Object.fromEntries(Object.entries(files).map(([path, html]) => [nameOf(path), html]));
});

afterEach(() => {
  rest();
  vi.useRealTimers();
});

test('a day at least has to be picked', () => {
  const [picker] = build<DayPicker>('<div data-class="DayPicker"></div>');
  const changes: unknown[] = [];
  picker.on('DAY_CHANGED', () => changes.push(DayUtils.toFlags(picker.getSelectedDays()!)));
  rest();
  expect(picker.getIsValid()).toBe(false);
  tapRow(picker, 'dayList', 6);
  tapRow(picker, 'dayList', 0);
  expect([changes, picker.getIsValid()]).toEqual([[0x40, 0x41], true]);
  tapRow(picker, 'dayList', 6);
  tapRow(picker, 'dayList', 0);
  expect([changes.at(-1), picker.getIsValid()]).toEqual([0, false]);
});

test('hours between two rows stay, however far the rows lie apart', () => {
  const [picker] = build<TimePicker>('<div data-class="TimePicker"></div>');
  picker.setFromTime(510);
  picker.setToTime(1080);
  for (const [step, count] of [
    [60, 24],
    [45, 32],
    [0, 24],
    [30, 48],
  ]) {
    picker.setStepTime(step);
    rest();
    expect([countRows(picker), picker.getFromTime(), picker.getToTime()]).toEqual([count, 510, 1080]);
  }
  expect(getList(picker, 'fromTimeList').getSelectedIndex()).toBe(17);
  tapRow(picker, 'toTimeList', 17);
  expect([picker.getToTime(), picker.getIsValid()]).toEqual([510, false]);
  // A second tap takes the time back.
  tapRow(picker, 'toTimeList', 17);
  expect(picker.getToTime()).toBeNull();
});

test('the markup gives the hours and their steps in minutes', () => {
  const [picker] = build<TimePicker>(
    '<div data-class="TimePicker" data-from-time="480" data-to-time="1020" data-step-time="30"></div>',
  );
  rest();
  expect([picker.getFromTime(), picker.getToTime(), picker.getIsValid()]).toEqual([480, 1020, true]);
  expect(getList(picker, 'fromTimeList').getSelectedIndex()).toBe(16);
});

test('whoever holds both pickers hears of one, whose hours may pass midnight', () => {
  const [picker] = build<DayTimePicker>('<div data-class="DayTimePicker"></div>');
  const heard: string[] = [];
  const $parent = picker.get$Dom().parent();
  $parent.on('VALIDATE DAY_TIME_CHANGED', ({ type, target }) => {
    heard.push(`${type} ${target === picker.get$Dom()[0]}`);
  });
  rest();
  picker.setFromTime(22 * 60);
  picker.setToTime(6 * 60);
  expect(picker.getIsValid()).toBe(false);
  tapRow(picker.ui('dayPicker')!, 'dayList', 2);
  expect(picker.getIsValid()).toBe(true);
  expect(new Set(heard)).toEqual(new Set(['VALIDATE true', 'DAY_TIME_CHANGED true']));
  $parent.off();
});
