import { appDomain } from '#core/system/appDomain';

/**
 * A forgotten password, restored by the login alone, for a product that has a page for it. Its user is led back
 * from there, so the page before it needs a place in the history.
 */

import.meta.glob(['./*.{ts,css,html}', '!./*.test.ts'], { eager: true });
appDomain.strings = {
  RESTORE_PASS_SUCCESS: 'Your request has arrived. You will get a message that helps you to sign in again.',
  ...appDomain.strings,
};
