import { beforeEach, expect, test } from 'vitest';
import type { IApplication } from '#core/application/IApplication';
import { appDomain } from '#core/system/appDomain';
import { createMemoryStore } from '#platform/storage';
import { getMeasurementId } from './getMeasurementId';
import { MeasurementManager } from './MeasurementManager';

const KEY = 'measurementSelected';
let store = createMemoryStore();

const start = (): MeasurementManager => {
  const manager = new MeasurementManager();
  appDomain.app = {
    getLocalStorage: () => store,
    getMeasurementManager: () => manager,
  } as unknown as IApplication;
  for (const id of ['SI', 'US', 'SI', 'other']) manager.register(id);
  return manager;
};

beforeEach(() => {
  store = createMemoryStore();
});

test('the choice is remembered', () => {
  expect(getMeasurementId()).toBe('SI');
  const manager = start();
  expect(
    manager
      .getItems()
      .toArray()
      .map((item) => item.getId()),
  ).toEqual(['SI', 'US']);
  expect(manager.load()).toBeUndefined();
  manager.setSelected('US');
  expect(start().load()?.getId()).toBe('US');
  expect(getMeasurementId()).toBe('US');
});

test('an unknown choice is none, and values are then metric', () => {
  store.setItem(KEY, 'ancient');
  expect(start().load()).toBeUndefined();
  expect(store.getItem(KEY)).toBe('');
  expect(getMeasurementId()).toBe('SI');
});
