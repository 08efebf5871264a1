import $ from 'jquery';
import type { BaseUIControl } from './BaseUIControl';

declare global {
  interface JQuery {
    /** The control bound to the first element. */
    iui<T extends BaseUIControl = BaseUIControl>(): T | undefined;
    iui(control: BaseUIControl): this;
  }
}

const controls = new WeakMap<Element, BaseUIControl>();

/** The control bound to an element, if any. */
export const controlOf = (element: Element): BaseUIControl | undefined => controls.get(element);

Object.assign($.fn, {
  iui(this: JQuery, control?: BaseUIControl) {
    if (!control) return this[0] && controlOf(this[0]);
    for (const element of this.get()) controls.set(element, control);
    return this;
  },
});
