import type { IRouteManager } from '#core/routes/IRouteManager';

export type IRouteCrmManager = IRouteManager;
