import type { IRouteManager } from './IRouteManager';

/** The live routes, by the trackers' IMEIs. */
export type ICurrentRouteManager = IRouteManager;
