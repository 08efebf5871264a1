import { afterAll } from 'vitest';
import { commands } from 'vitest/browser';
import { LocalStorage } from '#core/storages/LocalStorage';
import { loadSettings } from '#platform/settings';
import { urls } from './urls';

const started: string[] = [];
afterAll(async () => {
  for (const service of started.splice(0)) await commands.stopService(service);
});

/**
 * For tests: a service of their own, at which all addresses point, and a phone that remembers nothing. The service
 * ends with the file.
 */
export async function startOwnService(): Promise<string> {
  localStorage.clear();
  for (const key of LocalStorage.CREDENTIAL_KEYS) new LocalStorage().removeItem(key);
  const service = await commands.startService();
  started.push(service);
  await loadSettings(`${service}settings.json`);
  urls.reset();
  return service;
}
