import { expect, test } from 'vitest';
import { DayUtils } from './DayUtils';

test('a set of days travels as one number', () => {
  const days = DayUtils.parseFromFlags(65) ?? [];
  expect(days.map((day) => day.id)).toEqual(['Monday', 'Sunday']);
  expect(DayUtils.toFlags(days)).toBe(65);
  expect(DayUtils.parseFromFlags('127')).toEqual(DayUtils.DAYS);
  expect([0, '', 'none'].map((value) => DayUtils.parseFromFlags(value))).toEqual([null, null, null]);
  expect(DayUtils.toFlags([])).toBe(0);
});
