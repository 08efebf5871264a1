import { href, navigate } from './address';

const isReachable = (): Promise<boolean> =>
  fetch(href(), { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  );

/**
 * Firefox never asks again for a module that was lost on the way. So whoever taps "Try again" in vain starts the
 * application anew, once there is a connection.
 */
export function followLostModules(): void {
  let isAgain = false;
  window.addEventListener('vite:preloadError', async () => {
    if (isAgain && navigator.userActivation.isActive && (await isReachable())) navigate(href());
    isAgain = true;
  });
}
