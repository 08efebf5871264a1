import { Classes } from '#core/system/Classes';
import { after, cancel, type Timer } from '#platform/clock';
import { BaseFilter } from './BaseFilter';
import { type FilterData, FilterDataStates } from './FilterData';

export const UsingPhoneDetectorStates = { NONE: 'NONE', USING: 'USING' } as const;

const INPUT_EVENTS = ['mousedown', 'mouseup', 'keydown', 'change', 'paste', 'cut', 'input'];

/** Holds back what the phone measures while somebody has it in his hands: it is no sign of how he drives. */
export class UsingPhoneFilter extends BaseFilter<keyof typeof UsingPhoneDetectorStates> {
  static {
    Classes.createClass(UsingPhoneFilter, 'core.self_tracking.driving.UsingPhoneFilter');
  }

  /** How long after the last tap the phone counts as used, in milliseconds. */
  static readonly PENALTY_TIME = 10_000;

  private m_timer?: Timer;

  constructor() {
    super(UsingPhoneDetectorStates.NONE);
    const onInput = () => this.onInput();
    for (const type of INPUT_EVENTS)
      document.addEventListener(type, onInput, { capture: true, passive: true });
  }

  getTotalUsingPhoneTime(): number {
    return this.getTotalTime();
  }

  override reset(): void {
    this.__setState(UsingPhoneDetectorStates.NONE);
    super.reset();
  }

  protected doProcess(data: FilterData): void {
    const isUsing = this.getState() === UsingPhoneDetectorStates.USING;
    data.setState(isUsing ? FilterDataStates.DECLAINED : FilterDataStates.ACCEPTED);
  }

  private onInput(): void {
    cancel(this.m_timer);
    this.m_timer = after(UsingPhoneFilter.PENALTY_TIME, () => this.__setState(UsingPhoneDetectorStates.NONE));
    this.__setState(UsingPhoneDetectorStates.USING);
  }
}

export type IUsingPhoneFilter = UsingPhoneFilter;
