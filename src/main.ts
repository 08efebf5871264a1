import { loadTexts } from '#core/application/loadTexts';
import { LocalStorage } from '#core/storages/LocalStorage';
import { appDomain } from '#core/system/appDomain';
import { hideHandedOver } from '#platform/address';
import { openProtectedStorage } from '#platform/protectedStorage';
import { loadSettings } from '#platform/settings';
import { start } from './start';

function tellFailure({ name, message }: Error): void {
  // So ends a request that nobody answers, or only a server that is being looked after. Anything else is for the
  // person who set this up.
  const isOffline = name === 'TypeError' || name === 'TimeoutError' || /: 5\d\d$/.test(message);
  appDomain.tellStartFailed(
    isOffline ? undefined : `The settings of this application can't be read. (${message})`,
  );
}

hideHandedOver();

/** They come beside the settings, and may have to tell that those don't. */
const texts = loadTexts();

/**
 * Without its styles the application stays behind the start picture, which offers to load it again. Safari does not
 * wait for them before it comes here.
 */
const styled = new Promise<unknown>((resolve) => {
  if (getComputedStyle(document.documentElement).getPropertyValue('--ink')) resolve(undefined);
  else document.querySelector('link[rel=stylesheet]')!.addEventListener('load', resolve);
});

/** Browsers from before 2025 can't name a field by its label. */
const named = 'ariaLabelledByElements' in Element.prototype || import('#platform/ariaProperties');

styled
  .then(() => Promise.all([loadSettings(), openProtectedStorage(LocalStorage.CREDENTIAL_KEYS), named]))
  .then(start, (error) => void texts.always(() => tellFailure(error)));
