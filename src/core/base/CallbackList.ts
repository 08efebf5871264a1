import { tell } from './tell';

type Callback<A extends unknown[]> = (...args: A) => void;

/**
 * Callbacks, called in the order in which they were added. What is fired while they run reaches them
 * after the present news has reached all of them, so that everyone hears the same order.
 */
export class CallbackList<A extends unknown[]> {
  private m_callbacks: Callback<A>[] = [];
  private m_calls: { callback: Callback<A>; args: A }[] = [];
  private m_isFiring = false;

  getLength(): number {
    return this.m_callbacks.length;
  }

  has(callback: Callback<A>): boolean {
    return this.m_callbacks.includes(callback);
  }

  add(callback: Callback<A>): void {
    this.m_callbacks.push(callback);
  }

  /** Adds a callback unless it is there, and tells whether it did. */
  addOnce(callback: Callback<A>): boolean {
    if (this.has(callback)) return false;
    this.add(callback);
    return true;
  }

  /** Removes every copy of a callback, which hears nothing more from now on, and tells whether there was one. */
  remove(callback: Callback<A>): boolean {
    const length = this.m_callbacks.length;
    this.m_callbacks = this.m_callbacks.filter((one) => one !== callback);
    return this.m_callbacks.length < length;
  }

  fire(...args: A): void {
    for (const callback of this.m_callbacks) this.m_calls.push({ callback, args });
    if (this.m_isFiring) return;
    this.m_isFiring = true;
    for (let call = this.m_calls.shift(); call; call = this.m_calls.shift()) {
      if (this.has(call.callback)) tell(call.callback, ...call.args);
    }
    this.m_isFiring = false;
  }
}
