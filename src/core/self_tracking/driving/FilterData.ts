import type { SelfTrackerDump } from '#core/self_tracking/SelfTrackerDump';
import { Classes } from '#core/system/Classes';

/** What a filter says of a dump. */
export const FilterDataStates = {
  NONE: 0,
  /** It can't tell yet: the dump is held back. */
  IN_PROCESS: 1,
  ACCEPTED: 2,
  DECLAINED: 3,
} as const;

export type FilterDataState = (typeof FilterDataStates)[keyof typeof FilterDataStates];

/** A dump on its way through one filter. */
export class FilterData {
  static {
    Classes.createClass(FilterData, 'core.self_tracking.driving.FilterData');
  }

  private m_state: FilterDataState = FilterDataStates.NONE;
  private m_data: SelfTrackerDump;
  private m_time: number;

  constructor({ data, time }: { data: SelfTrackerDump; time: number }) {
    this.m_data = data;
    this.m_time = time;
  }

  getState(): FilterDataState {
    return this.m_state;
  }

  setState(state: FilterDataState): void {
    this.m_state = state;
  }

  getData(): SelfTrackerDump {
    return this.m_data;
  }

  /** Milliseconds since 1970. */
  getTime(): number {
    return this.m_time;
  }
}
