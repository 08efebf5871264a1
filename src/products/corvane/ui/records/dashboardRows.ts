import type { ITracker } from '#core/trackers/ITracker';
import { followCrashes } from './followCrashes';
import { followReviews } from './followReviews';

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

export const DASHBOARD_ROWS: readonly DashboardRow[] = [
  { pageId: 'reviewListPage', textId: 'REVIEWS', icon: 'icon-clipboard-check', follow: followReviews },
  { pageId: 'crashListPage', textId: 'CRASH_LIST', icon: 'icon-car-crash', follow: followCrashes },
  { pageId: 'refuelingListPage', textId: 'REFUELINGS', icon: 'icon-gas-station' },
  { pageId: 'vehicleModesPage', textId: 'VEHICLE_MODES', icon: 'icon-parking' },
  { pageId: 'vehicleSensorsPage', textId: 'VEHICLE_SENSORS', icon: 'icon-activity' },
  { pageId: 'tagBindingPage', textId: 'TAG_BINDING', icon: 'icon-tag' },
];
