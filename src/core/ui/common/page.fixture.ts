import $ from 'jquery';
import { create } from '#core/system/create';
import { BaseUIControl } from './BaseUIControl';
import { UIFactory } from './UIFactory';

const page = $('<div data-i-page="true"><div></div></div>').appendTo(document.body);
create(BaseUIControl, { $container: page });

/** For tests: builds the controls that the markup declares on a page, in place of those before. */
export function build<T extends BaseUIControl>(markup: string): T[] {
  const $root = page.children();
  for (const control of $root.children().get()) $(control).iui()?.remove();
  return UIFactory.createControls(UIFactory.prepareUI($root.html(markup))) as T[];
}

/** For tests: a whole tap on a control. */
export function tapControl(control: BaseUIControl): void {
  control.trigger('vmousedown').trigger('vmouseup').trigger('vclick');
}
