import { Deferred, type Outcome } from '#core/base/Deferred';
import { after, cancel, now } from '#platform/clock';

/** How long a style sheet may take, in milliseconds. */
const TIMEOUT = 5100;

let count = 0;

/**
 * Adds a style sheet to the page: resolved with its link element, rejected with its path. Without a path
 * there is nothing to wait for.
 */
export function loadCss(path?: string): Outcome<[HTMLLinkElement], [string]> | undefined {
  if (!path) return undefined;
  const loaded = new Deferred<[HTMLLinkElement], [string]>();
  const link = document.createElement('link');
  const fail = () => {
    link.remove();
    loaded.reject(path);
  };
  const timer = after(TIMEOUT, fail);
  link.onload = () => loaded.resolve(link);
  link.onerror = fail;
  loaded.always(() => cancel(timer));
  count += 1;
  Object.assign(link, {
    id: `css-preload-${now()}-${count}`,
    type: 'text/css',
    rel: 'stylesheet',
    href: path,
  });
  document.head.append(link);
  return loaded.promise();
}
