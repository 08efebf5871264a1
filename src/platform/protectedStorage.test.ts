import { expect, test, vi } from 'vitest';

const open = async () => {
  vi.resetModules();
  const module = await import('./protectedStorage');
  await module.openProtectedStorage(['pin', 'other']);
  return module;
};

test('a secret is there in the next run, never in the clear, and gone when it is removed', async () => {
  let { protectedStorage, protectedStorageWritten } = await open();
  protectedStorage.setItem('pin', '0451');
  protectedStorage.setItem('other', 'kept');
  expect(protectedStorage.getItem('pin')).toBe('0451');
  await protectedStorageWritten();
  expect(JSON.stringify({ ...localStorage })).not.toContain('0451');

  ({ protectedStorage, protectedStorageWritten } = await open());
  expect([protectedStorage.getItem('pin'), protectedStorage.getItem('other')]).toEqual(['0451', 'kept']);
  protectedStorage.setItem('pin', '9999');
  protectedStorage.removeItem('pin');
  await protectedStorageWritten();

  ({ protectedStorage } = await open());
  expect(protectedStorage.getItem('pin')).toBeNull();
});
