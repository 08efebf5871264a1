import type { ITracker } from '#core/trackers/ITracker';

/** A row of the dashboard, which leads to a page. */
export interface DashboardRow {
  pageId: string;
  textId: string;
  /** The class of its icon, such as "icon-map-pin". */
  icon: string;
  /**
   * Runs while the dashboard shows the vehicle: tells in a word or a number what waits for the user on that page,
   * or that nothing does. Answers how to stop.
   */
  follow?(tracker: ITracker, tell: (news?: string) => void): () => void;
}

export const DASHBOARD_ROWS: readonly DashboardRow[] = [];
