import type { IRoute } from '#core/routes/IRoute';

/** A route from the account service, such as a trip's: it knows its tracker's IMEI, but no tracker. */
export type IRouteCrm = IRoute;
