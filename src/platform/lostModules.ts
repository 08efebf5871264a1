import { href, navigate } from './address';

/** Some modules are fetched when they are first needed. Where one can't come any more, the application starts anew. */

/** The start page as the site has it now; without a connection, nothing. */
const fetchStartPage = (): Promise<string> =>
  fetch(href(), { cache: 'no-store' }).then(
    (answer) => (answer.ok ? answer.text() : ''),
    () => '',
  );

/** When a new version has taken the place of this one, the modules of this one are gone. */
export function followNewVersion(): void {
  const script = document.querySelector('script[type=module][src]')?.getAttribute('src') ?? '';
  window.addEventListener('vite:preloadError', async () => {
    const startPage = await fetchStartPage();
    if (startPage && !startPage.includes(script)) navigate(href());
  });
}

/** Firefox never asks again for a module that was lost on the way: whoever taps "Try again" does it in vain. */
export function followLostModules(): void {
  let isAgain = false;
  window.addEventListener('vite:preloadError', async () => {
    if (isAgain && navigator.userActivation.isActive && (await fetchStartPage())) navigate(href());
    isAgain = true;
  });
}
