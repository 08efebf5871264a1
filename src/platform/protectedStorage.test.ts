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

test('a secret that another tab changes is changed in this one', async () => {
  const [here, there] = [await open(), await open()];
  const told = vi.fn();
  here.onSecretsChange(told);
  const tell = async () => {
    await there.protectedStorageWritten();
    window.dispatchEvent(new StorageEvent('storage', { key: 'protected_pin' }));
    await here.protectedStorageWritten();
    return here.protectedStorage.getItem('pin');
  };
  there.protectedStorage.setItem('pin', '2222');
  expect(await tell()).toBe('2222');
  there.protectedStorage.removeItem('pin');
  expect(await tell()).toBeNull();
  expect(told).toHaveBeenCalled();
});

test('a key store that never answers is not waited for', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const silent = vi.spyOn(indexedDB, 'open').mockReturnValue({} as IDBOpenDBRequest);
  const opening = open();
  await vi.waitUntil(() => silent.mock.calls.length);
  vi.advanceTimersByTime(3000);
  const { protectedStorage } = await opening;
  protectedStorage.setItem('pin', '3333');
  expect([protectedStorage.getItem('pin'), JSON.stringify({ ...localStorage }).includes('3333')]).toEqual([
    '3333',
    false,
  ]);
  vi.useRealTimers();
  vi.restoreAllMocks();
});
