// What happens when a part of the application does not come. Browsers that are too old for the rest read this, too.

const lost = new Set();

/**
 * A part that is gone from the server has made room for a new version: the application begins anew, once for each.
 * One that was lost on the way comes when somebody asks for it again, but neither in Firefox nor in Safari: there it
 * begins anew, too.
 */
async function onLost(part) {
  const { isActive } = navigator.userActivation || {};
  const isAskedAgain = lost.has(part) && isActive;
  lost.add(part);
  const { src } = document.querySelector('script[type=module]');
  // Safari does not say which part it is. The first one goes with the others.
  const [address] = /https?:\S+/.exec(part) || [src];
  const answer = await fetch(address, { cache: 'reload' }).catch(() => undefined);
  if (!answer) return;
  // Some servers answer with the start page for what they don't have.
  const isThere = answer.ok && !/html/.test(answer.headers.get('content-type'));
  if (isThere ? !isAskedAgain : sessionStorage.getItem(part) === src) return;
  sessionStorage.setItem(part, src);
  location.reload();
}

addEventListener('vite:preloadError', ({ payload }) => onLost(payload.message));

addEventListener(
  'error',
  ({ message, target }) => {
    const retry = document.querySelector('#splash a');
    // No language has come by then.
    if (retry && /SyntaxError/.test(message))
      retry.outerHTML = 'This browser is too old for this application. Update it, or the phone.';
    else if (target !== window && target.matches('[src^="./assets/"], [href^="./assets/"]'))
      onLost(target.src || target.href);
  },
  true,
);

addEventListener('click', (event) => {
  if (!event.composedPath().includes(document.querySelector('#splash a'))) return;
  event.preventDefault();
  location.reload();
});
