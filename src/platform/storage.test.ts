import { expect, test, vi } from 'vitest';

const refuse = () => {
  throw new DOMException('Access is denied', 'SecurityError');
};

test.each([
  ['refuses its storage', refuse],
  ['has none', () => null as unknown as Storage],
])('a phone that %s remembers for this run', async (_, open) => {
  vi.spyOn(window, 'localStorage', 'get').mockImplementation(open);
  vi.resetModules();
  const { storage } = await import('./storage');
  storage.setItem('a', '1');
  expect(storage.getItem('a')).toBe('1');
  storage.removeItem('a');
  expect(storage.getItem('a')).toBeNull();
});
