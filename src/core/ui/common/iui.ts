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

/** Visits the elements below a root in their order. The function answers whether to leave out what is inside one. */
export function walk(root: Element, visit: (element: HTMLElement) => boolean): void {
  for (const element of Array.from(root.children) as HTMLElement[]) if (!visit(element)) walk(element, visit);
}
