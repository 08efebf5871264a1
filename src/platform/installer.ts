import { href, navigate } from './address';

/** Installs new versions of the application. A browser gets them with the page. */
export const installer = {
  /** Loads the page anew, past the browser's cache; fails without a connection. */
  async install(): Promise<void> {
    await fetch(href(), { cache: 'reload' });
    navigate(href());
  },
};
