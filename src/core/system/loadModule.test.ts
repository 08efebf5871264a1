import { expect, test, vi } from 'vitest';
import { loadModule, provideModules } from './loadModule';

test('requests with one module id run one after another; a failed address is loaded again', async () => {
  const events: string[] = [];
  const source =
    (name: string, fails = false) =>
    async () => {
      events.push(`load ${name}`);
      if (fails) throw new Error(name);
    };
  provideModules({ a: source('a'), b: source('b'), c: source('c', true) });
  const note = (text: string) => (url: string) => events.push(`${text} ${url}`);
  loadModule('one', 'a', note('loaded'), note('failed'));
  loadModule('one', 'c', note('loaded'), note('failed'));
  loadModule('one', 'c', note('loaded'), note('failed'));
  loadModule('two', 'b', note('loaded'));
  expect(events).toEqual(['load a', 'load b']);
  await vi.waitFor(() => expect(events).toHaveLength(8));
  expect(events.filter((event) => !event.endsWith('b'))).toEqual([
    'load a',
    'loaded a',
    'load c',
    'failed c',
    'load c',
    'failed c',
  ]);
  loadModule('three', 'a', note('again'));
  expect(events.at(-1)).toBe('again a');
  const failed = vi.fn();
  loadModule('three', 'toString', undefined, failed);
  await vi.waitFor(() => expect(failed).toHaveBeenCalledWith('toString'));
});

test('everyone who asks for a module while it loads is answered', async () => {
  provideModules({ shared: async () => undefined });
  const loaded = vi.fn();
  for (let count = 0; count < 3; count++) loadModule('shared', 'shared', loaded);
  await vi.waitFor(() => expect(loaded).toHaveBeenCalledTimes(3));
});
