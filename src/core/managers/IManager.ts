import { Classes } from '#core/system/Classes';

/** A manager that shows its records as an observable collection. */
export interface IManager<C = unknown> {
  getCollection(): C;
}

export const IManager = Classes.createInterface<IManager>(['getCollection'], 'core.managers.IManager');
