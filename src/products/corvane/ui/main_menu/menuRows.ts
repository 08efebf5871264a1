import $ from 'jquery';
import { appDomain } from '#core/system/appDomain';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';

/** A row that is added to the main menu and to the pop-up menu. */
export interface MenuRow {
  pageId: string;
  textId: string;
  /** The class of its icon, such as "icon-map-pin". */
  icon: string;
  /** Asked whenever a menu opens, such as whether the tariff holds the service; without it the row is always there. */
  isShown?(): boolean;
}

/** The templates of both menus, and in each the row before which others come. */
const MENUS = { listMainMenu: '[data-data=options]', popupMainMenuControl: '[data-data=optionsPage]' };

const addedRows: MenuRow[] = [];

export function addMenuRows(rows: readonly MenuRow[]): void {
  addedRows.push(...rows);
  for (const [skin, next] of Object.entries(MENUS)) {
    const $menu = $('<div>').html(appDomain.skins[skin] ?? '');
    const $next = $menu.find(next);
    for (const { pageId, textId, icon } of rows) {
      const $row = $next.clone().removeAttr('id').attr('data-data', pageId);
      $row.find('.icon').removeAttr('id').removeClass('icon-settings').addClass(icon);
      $row.find('[data-text-id]').attr('data-text-id', textId);
      $next.before($row);
    }
    appDomain.skins[skin] = $menu.html();
  }
}

/** Shows those of the added rows that have something to show now, and hides the others at once: the menu is opening. */
export function showAddedRows(menu: BaseUIControl): void {
  for (const { pageId, isShown } of addedRows)
    for (const row of menu.findUI(`[data-data="${pageId}"]`)) row.setVisible(isShown?.() ?? true, true);
}
