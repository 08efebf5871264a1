import { CallbackList } from '#core/base/CallbackList';
import { Classes } from '#core/system/Classes';
import { awake } from '#platform/clock';
import type { FilterData } from './FilterData';
import type { FilterListener, IFilter } from './IFilter';

/** A filter that also detects something, and measures for how long: its state is the idle one or another. */
export abstract class BaseFilter<State extends string> implements IFilter {
  static {
    Classes.createClass(BaseFilter, 'core.self_tracking.driving.BaseFilter');
  }

  private readonly m_callbacks = new CallbackList<[data: FilterData]>();
  private m_id: number | null = null;
  private m_state: State;
  private m_total = 0;
  /** When it left the idle state. */
  private m_start = 0;

  constructor(private readonly m_idleState: State) {
    this.m_state = m_idleState;
  }

  getId(): number | null {
    return this.m_id;
  }

  setId(id: number): void {
    this.m_id = id;
  }

  getState(): State {
    return this.m_state;
  }

  __setState(state: State): void {
    if (state === this.m_state) return;
    this.m_total = this.getTotalTime();
    this.m_start = awake();
    this.m_state = state;
  }

  addFilteredDataCB(callback: FilterListener): void {
    this.m_callbacks.addOnce(callback);
  }

  removeFilteredDataCB(callback: FilterListener): void {
    this.m_callbacks.remove(callback);
  }

  process(data: FilterData): void {
    this.doProcess(data);
    this.m_callbacks.fire(data);
  }

  reset(): void {
    this.m_total = 0;
    this.m_start = awake();
  }

  /** Milliseconds outside the idle state, the present ones included. */
  protected getTotalTime(): number {
    return this.m_total + (this.m_state === this.m_idleState ? 0 : awake() - this.m_start);
  }

  protected abstract doProcess(data: FilterData): void;
}
