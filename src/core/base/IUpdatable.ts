import { Classes } from '#core/system/Classes';

/** An object that takes the frame timer's ticks. */
export interface IUpdatable {
  update(milliseconds: number): void;
}

export const IUpdatable = Classes.createInterface<IUpdatable>(['update'], 'core.base.IUpdatable');
