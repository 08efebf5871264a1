import { tell } from './tell';

/** What a listener gets first: which event it is, and whose. */
interface ModelEvent {
  readonly type: string;
  readonly target: Observable;
}

export type ModelListener<D = unknown> = (event: ModelEvent, data: D) => void;

/** An object of the model that tells of its changes by events, such as the user or a manager. */
export class Observable {
  private readonly m_listeners = new Map<string, ModelListener[]>();

  on<D = unknown>(type: string, listener: ModelListener<D>): this {
    this.m_listeners.set(type, [...(this.m_listeners.get(type) ?? []), listener as ModelListener]);
    return this;
  }

  /** Takes a listener away; without one all of that event, without an event all there are. */
  off<D = unknown>(type?: string, listener?: ModelListener<D>): this {
    if (!type) this.m_listeners.clear();
    else if (!listener) this.m_listeners.delete(type);
    else
      this.m_listeners.set(
        type,
        (this.m_listeners.get(type) ?? []).filter((one) => one !== listener),
      );
    return this;
  }

  /**
   * Calls those who listen now, in the order in which they came; who leaves meanwhile hears it still. All have
   * heard it when this returns, also when it was called by one of them: news in a `CallbackList` waits its turn.
   */
  trigger(type: string, data?: unknown): this {
    const event: ModelEvent = { type, target: this };
    for (const listener of this.m_listeners.get(type) ?? []) tell(listener, event, data);
    return this;
  }
}
