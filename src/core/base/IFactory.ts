import { Classes } from '#core/system/Classes';

/** An object that makes others from a record of parameters. */
export interface IFactory<P = unknown, T = unknown> {
  createInstance(params: P): T;
}

export const IFactory = Classes.createInterface<IFactory>(['createInstance'], 'core.base.IFactory');
