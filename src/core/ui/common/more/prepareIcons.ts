import { after } from '#platform/clock';

/** Milliseconds from one icon to the next, in which the browser can do what its user waits for. */
const PAUSE = 30;

/** Held, so that the browser keeps what it has made of them. */
const ready: HTMLImageElement[] = [];

/**
 * Chromium makes a document of each icon that it meets for the first time, and a page with ten of them would come a
 * moment late. So they are made beforehand, one by one. Other browsers may not list them.
 */
export function prepareIcons(): void {
  const styles = [...(document.documentElement.computedStyleMap?.() ?? [])];
  const icons = styles.filter(([name]) => name.startsWith('--icon-')).map(([, [value]]) => `${value}`);
  const prepareNext = () => {
    const [, address] = icons.pop()?.match(/^url\("(.+)"\)$/) ?? [];
    if (!address) return;
    const image = new Image();
    image.src = address;
    ready.push(image);
    after(PAUSE, prepareNext);
  };
  prepareNext();
}
