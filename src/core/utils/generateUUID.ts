import { now } from '#platform/clock';

/** A random identifier; its first digits also carry the time, so that two phones hardly ever meet. */
export function generateUUID(): string {
  let time = now();
  return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) => {
    const digit = Math.floor((time + 16 * Math.random()) % 16);
    time = Math.floor(time / 16);
    return (place === 'x' ? digit : (digit & 7) | 8).toString(16);
  });
}
