/** Runs a job when the document stands, also when it did long ago. */
export function onDocumentReady(job: () => void): void {
  if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', job, { once: true });
  else job();
}

/** Runs a job when the phone's facilities can be used: in a browser, as soon as the document stands. */
export const onDeviceReady = onDocumentReady;

export const isCovered = (): boolean => document.visibilityState === 'hidden';

/** Hears when the application is covered or left for another. Answers how to stop. */
export const onPause = (listener: () => void): (() => void) => onVisibility('hidden', listener);

/** Hears when the application is in front again. Answers how to stop. */
export const onResume = (listener: () => void): (() => void) => onVisibility('visible', listener);

function onVisibility(state: DocumentVisibilityState, listener: () => void): () => void {
  const onChange = () => {
    if (document.visibilityState === state) listener();
  };
  document.addEventListener('visibilitychange', onChange);
  return () => document.removeEventListener('visibilitychange', onChange);
}

/** A page can't send its browser to the background; the user does that himself. */
export const toBackground = (): void => undefined;

/** Lets the application go on while it is covered. A browser decides that by itself. */
export const setBackgroundMode = (_isOn: boolean): void => undefined;

/** Closes the page where the browser lets it: one that the user opened himself stays. */
export const close = (): void => window.close();

/**
 * Hears the phone's back key where a surrounding web view tells of it ("backbutton"). In a browser the
 * same key moves through the history instead. A handler that answers false stops the key's own action.
 */
export function onBackKey(handler: () => boolean | void): () => void {
  const onKey = (event: Event) => {
    if (handler() === false) event.preventDefault();
  };
  document.addEventListener('backbutton', onKey);
  return () => document.removeEventListener('backbutton', onKey);
}
