import './products/corvane/skins/styles/index.css';
import { LocalStorage } from '#core/storages/LocalStorage';
import { appDomain } from '#core/system/appDomain';
import { openProtectedStorage } from '#platform/protectedStorage';
import { loadSettings } from '#platform/settings';
import { start } from './start';

function tellFailure({ name, message }: Error): void {
  // So ends a request that nobody answers. Anything else is for the person who set this up.
  if (name === 'TypeError' || name === 'TimeoutError') {
    appDomain.tellStartFailed();
    return;
  }
  const text = `The settings of this application can't be read. (${message})`;
  document.getElementById('splash')?.replaceChildren(text);
}

Promise.all([loadSettings(), openProtectedStorage(LocalStorage.CREDENTIAL_KEYS)]).then(start, tellFailure);
