import { Classes } from '#core/system/Classes';
import { BaseFilter } from './BaseFilter';
import { type FilterData, FilterDataStates } from './FilterData';

export const MovementDetectorStates = { STOPPED: 'STOPPED', MOVEMENT: 'MOVEMENT' } as const;

/** Lets a dump pass that has one before it. It detects no movement. */
export class MovementFilter extends BaseFilter<keyof typeof MovementDetectorStates> {
  static {
    Classes.createClass(MovementFilter, 'core.self_tracking.driving.MovementFilter');
  }

  private m_hasPrevious = false;

  constructor() {
    super(MovementDetectorStates.STOPPED);
  }

  getTotalMovementTime(): number {
    return this.getTotalTime();
  }

  protected doProcess(data: FilterData): void {
    data.setState(this.m_hasPrevious ? FilterDataStates.ACCEPTED : FilterDataStates.DECLAINED);
    this.m_hasPrevious = true;
  }
}

export type IMovementFilter = MovementFilter;
