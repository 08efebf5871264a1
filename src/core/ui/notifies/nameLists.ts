import $ from 'jquery';
import type { IUIControl } from '#core/ui/common/IUIControl';

const TITLES = '.halvern-List-Header, .halvern-Field-Label';

/** Where there are several lists, a screen reader tells each by the title that is nearest above it. */
export function nameLists(control: IUIControl): void {
  for (const list of control.findJQ('[role=listbox]').get())
    list.ariaLabel = $(list).parents(`:has(${TITLES})`).first().find(TITLES).first().text();
}
