import { expect, test } from 'vitest';
import type { ISensorDesc } from './ISensorDesc';
import { SensorValue } from './SensorValue';

test('a reading gives value and times, and tells whether the value is another', () => {
  const desc = {} as ISensorDesc;
  const value = new SensorValue();
  const entry = { raw_value: '12', device_time: 1500000000, receiving_time: '' };
  expect(value.setData(desc, entry)).toBe(true);
  expect(value).toMatchObject({ cur: '12', deviceTime: 1500000000000, receivedTime: undefined });
  expect(value.setData(desc, { ...entry, receiving_time: '1500000007' })).toBe(false);
  expect(value.receivedTime).toBe(1500000007000);
  expect(value.setData(desc, { ...entry, raw_value: '12.0' })).toBe(true);
  for (const empty of [null, '']) {
    value.setData(desc, { raw_value: empty });
    expect(value.cur).toBeUndefined();
  }
});
