import { Classes } from '#core/system/Classes';
import { BaseFilter } from './BaseFilter';
import { type FilterData, FilterDataStates } from './FilterData';

export const PlacementDetectorStates = { FIXITY: 'FIXITY', MOTION: 'MOTION' } as const;

/** Lets every dump pass. It does not detect whether the phone was picked up. */
export class PhonePickedUpFilter extends BaseFilter<keyof typeof PlacementDetectorStates> {
  static {
    Classes.createClass(PhonePickedUpFilter, 'core.self_tracking.driving.PhonePickedUpFilter');
  }

  constructor() {
    super(PlacementDetectorStates.FIXITY);
  }

  getTotalPhonePickedUpTime(): number {
    return this.getTotalTime();
  }

  protected doProcess(data: FilterData): void {
    data.setState(FilterDataStates.ACCEPTED);
  }
}

export type IPhonePickedUpFilter = PhonePickedUpFilter;
