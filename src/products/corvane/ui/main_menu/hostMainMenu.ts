import { consts } from '#core/consts/constants';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { appDomain } from '#core/system/appDomain';
import type { Popup } from '#core/ui/common/more/Popup';
import type { Page } from '#core/ui/common/Page';
import { UIUtils } from '#core/utils/UIUtils';

/** Lets the menu button of a page open and close the page's pop-up menu, which slides in below the header. */
export function hostMainMenu(page: Page, popupId: string): void {
  const button = page.ui('mainMenuButton')!;
  const $button = button.get$Dom();
  const popup = page.ui<Popup>(popupId, true)!;
  button.on('vclick', () => popup.setVisible(!popup.getVisible()));
  popup.addCBShow(() => {
    const height = page.jq('mainMenuButtonContainer').outerHeight()!;
    const pos = { x: consts.POPUP_PADDING_X, y: height + consts.POPUP_PADDING_Y };
    UIUtils.uiLocalToGlobal(pos, $button);
    popup.get$Dom().css({ position: 'absolute', left: pos.x, top: pos.y });
    appDomain.app.getUIManager().animatePopup(popup.jq('popupLeftContainer'));
    popup.ui('row1')!.focus();
  });
  WatchHelper.addWatch('updateVisible', popup, () => $button.attr('aria-expanded', `${popup.getVisible()}`));
}
