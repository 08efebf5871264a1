import { CallbackList } from '#core/base/CallbackList';
import { Classes } from '#core/system/Classes';
import type { ChangeListener, IChangable } from './IChangable';

/** Keeps the change listeners of an object, each once. */
export class BaseChangable implements IChangable {
  static {
    Classes.createClass(BaseChangable, 'core.utils.BaseChangable');
  }

  protected readonly m_cbChange = new CallbackList<[flags: number]>();

  onCBChange(listener: ChangeListener): boolean {
    return this.m_cbChange.addOnce(listener);
  }

  offCBChange(listener: ChangeListener): boolean {
    return this.m_cbChange.remove(listener);
  }
}
