import { protectedStorageWritten } from './protectedStorage';

/** The page's own address. */
export const href = (): string => window.location.href;

/** Takes an address apart, if it is one. (Safari 16 has no `URL.canParse`.) */
export function parseAddress(url: string): URL | undefined {
  try {
    return new URL(url);
  } catch {
    return undefined;
  }
}

let handedOver: string | undefined;

/**
 * Another application may hand a session over in the address. It leaves the address at once, before anybody
 * can read, send or open it again; `takeHandedOver` gives it out for one use.
 */
export function hideHandedOver(): void {
  const url = new URL(window.location.href);
  if (!url.searchParams.has('sessionid')) return;
  handedOver = url.href;
  for (const name of ['sessionid', 'login']) url.searchParams.delete(name);
  window.history.replaceState(window.history.state, '', url);
}

export function takeHandedOver(): string | undefined {
  hideHandedOver();
  const address = handedOver;
  handedOver = undefined;
  return address;
}

/** Leaves for another address (or loads this one again) when all secrets are stored. */
export function navigate(url: string): void {
  protectedStorageWritten().then(() => {
    const target = new URL(url, window.location.href);
    if (target.href === window.location.href) window.location.reload();
    else window.location.assign(target);
  });
}

export const back = (): void => window.history.back();
export const forward = (): void => window.history.forward();
export const go = (steps: number): void => window.history.go(steps);

/** What the current entry of the history says. */
export const getState = (): unknown => window.history.state;

const NAME = document.title;

/** A browser ignores the title that comes with an entry: the document's is what it shows, and a screen reader tells. */
export const showTitle = (title: string): void => {
  document.title = title ? `${title} – ${NAME}` : NAME;
};

export function pushState(state: unknown, title: string, url?: string): void {
  window.history.pushState(state, title, url);
  showTitle(title);
}

export function replaceState(state: unknown, title: string, url?: string): void {
  window.history.replaceState(state, title, url);
  showTitle(title);
}

/** Hears of each move through the history, with the state of the entry it ended on. Answers how to stop. */
export function onPopState(listener: (state: unknown) => void): () => void {
  const onPop = (event: PopStateEvent) => listener(event.state);
  window.addEventListener('popstate', onPop);
  return () => window.removeEventListener('popstate', onPop);
}
