import type { IPush } from '#core/system/push/IPush';

/** A notification that the application gives itself. */
export type ILocalPush = IPush;
