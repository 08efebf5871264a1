import type { ITracker } from '#core/trackers/ITracker';

/** Names the page on which a tracker is activated, or nothing for one that it does not know. */
export type ActivationPageFinder = (tracker: ITracker) => string | undefined;

const finders: ActivationPageFinder[] = [];

export function addActivationPage(finder: ActivationPageFinder): void {
  finders.push(finder);
}

export function findActivationPageId(tracker: ITracker): string {
  for (const find of finders) {
    const pageId = find(tracker);
    if (pageId) return pageId;
  }
  return 'trackerActivationPage';
}
