import './products/corvane/skins/styles/index.css';
import { LocalStorage } from '#core/storages/LocalStorage';
import { openProtectedStorage } from '#platform/protectedStorage';
import { loadSettings } from '#platform/settings';
import { start } from './start';

try {
  await Promise.all([loadSettings(), openProtectedStorage(LocalStorage.CREDENTIAL_KEYS)]);
  start();
} catch (error) {
  const message = `The settings of this application can't be read. (${(error as Error).message})`;
  document.getElementById('splash')?.replaceChildren(message);
}
