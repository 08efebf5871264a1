// What happens when a part of the application does not come. Browsers that are too old for the rest read this, too.

const lost = new Set();

/** Notes that the application begins anew for a part. Answers whether it has not done so yet, as far as it can know. */
function note(part, src) {
  try {
    const isNew = sessionStorage.getItem(part) !== src;
    sessionStorage.setItem(part, src);
    return isNew;
  } catch (_denied) {
    // It would begin anew for ever.
    return false;
  }
}

/**
 * A part that is gone from the server has made room for a new version: the application begins anew, once for each.
 * It does so, too, when somebody asks again for what did not come: the new version may take its time, and Firefox never
 * fetches again what was lost on the way.
 */
async function onLost(part) {
  const { isActive } = navigator.userActivation || {};
  const isAskedAgain = lost.has(part) && isActive;
  lost.add(part);
  const { src } = document.querySelector('script[type=module]');
  // Safari does not say which part it is. The first one goes with the others.
  const [address] = /https?:\S+/.exec(part) || [src];
  const answer = await fetch(address, { cache: 'reload' }).catch(() => undefined);
  // A server that is being looked after has no start page either.
  if (!answer || answer.status >= 500) return;
  // Some servers answer with the start page for what they don't have.
  const isThere = answer.ok && !/html/.test(answer.headers.get('content-type'));
  if (isThere && !isAskedAgain) return;
  if (note(part, src) || isAskedAgain) location.reload();
}

/** Half of a file may have come, and would stay in the browser's cache: the application begins anew with the whole. */
async function onUnreadable() {
  const parts = performance.getEntriesByType('resource').filter(({ name }) => /\/assets\//.test(name));
  const haveChanged = parts.map(async ({ name, decodedBodySize }) => {
    const { size } = await (await fetch(name, { cache: 'reload' })).blob();
    // Safari before 16.4 does not know how much there was.
    return decodedBodySize && decodedBodySize !== size;
  });
  if ((await Promise.all(haveChanged)).some(Boolean)) location.reload();
}

addEventListener('vite:preloadError', ({ payload: { name, message } }) =>
  name === 'SyntaxError' ? onUnreadable() : onLost(message),
);

addEventListener(
  'error',
  ({ message, target }) => {
    const retry = document.querySelector('#splash a');
    // No language has come by then.
    if (retry && /SyntaxError/.test(message)) {
      retry.outerHTML = 'This browser is too old for this application. Update it, or the phone.';
      document.querySelector('#splash img').style.animation = 'none';
      onUnreadable();
    } else if (target !== window && target.matches('[src^="./assets/"], [href^="./assets/"]'))
      onLost(target.src || target.href);
  },
  true,
);

addEventListener('click', (event) => {
  if (!event.composedPath().includes(document.querySelector('#splash a'))) return;
  event.preventDefault();
  location.reload();
});
