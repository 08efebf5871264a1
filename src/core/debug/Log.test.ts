import { afterEach, expect, test, vi } from 'vitest';
import { Debug } from './Debug';
import { Log } from './Log';

afterEach(() => {
  Log.setLevel(Log.LEVEL_TRACE);
  vi.restoreAllMocks();
});

test('lines pass up to the current level, with their tag in front', () => {
  const lines = vi.spyOn(Debug, 'log').mockImplementation(() => {});
  const listener = vi.fn();
  Log.addCBListener(listener);
  Log.addCBListener(listener);
  Log.setLevel(Log.LEVEL_INFO);
  Log.trace('unheard');
  Log.info('{tag} stays');
  Log.info(null);
  Log.createTaggedLogger('Net').warn('slow');
  expect(lines.mock.calls).toEqual([['info: {tag} stays'], ['info: null'], ['Net:warn: slow']]);
  expect(listener).toHaveBeenCalledTimes(6);
  expect(listener).toHaveBeenLastCalledWith('slow', 2, 'Net', expect.any(Number));
  Log.removeCBListener(listener);
  Log.error('x');
  expect(listener).toHaveBeenCalledTimes(6);
});

test('what an object holds, also when it holds itself', () => {
  const loop: Record<string, unknown> = {};
  loop.loop = loop;
  expect([Log.getObjectInfo(loop), Log.getObjectInfo(0), Log.getObjectInfo({ a: 1 })]).toEqual([
    '',
    '0',
    '{"a":1}',
  ]);
  expect(Log.getObjectInfoLite({ a: 1, b: 'c' })).toBe('a: 1, b: c');
});
