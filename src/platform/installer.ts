/** Installs new versions of the application. A browser can't: it gets them with the page. */
export const installer = {
  /** Fetches a package, and installs it if its SHA-256 digest is this one. */
  install: (_url: string, _digest: string): Promise<void> => Promise.reject(new Error('Not in a browser')),
};
