import { consts } from '#core/consts/constants';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { Container } from '#core/ui/common/Container';
import type { Popup } from '#core/ui/common/more/Popup';
import { UIUtils } from '#core/utils/UIUtils';

/** The header of a main screen: its title, and the button that opens the pop-up menu. */
export class MenuHeader extends Container {
  static {
    Classes.createClass(MenuHeader, 'products.corvane.ui.MenuHeader');
  }

  /** The id of the pop-up, which leaves the header for a place above all pages. */
  protected m_menuId = 'mainMenuPopup';

  override createControls(): void {
    this.jq('menu').attr('id', this.m_menuId);
    super.createControls();
  }

  override onCreated(): void {
    super.onCreated();
    const button = this.ui('mainMenuButton')!;
    const popup = this.ui<Popup>(this.m_menuId, true)!;
    popup.addCBShow(() => this.placeMenu(popup, button.get$Dom()));
    popup.followButton(button);
  }

  /** The menu slides in below the header. */
  private placeMenu(popup: Popup, $button: JQuery): void {
    const height = this.jq('mainMenuButtonContainer')[0].offsetHeight;
    const pos = { x: consts.POPUP_PADDING_X, y: height + consts.POPUP_PADDING_Y };
    UIUtils.uiLocalToGlobal(pos, $button);
    popup.get$Dom().css({ position: 'absolute', left: pos.x, top: pos.y });
    appDomain.app.getUIManager().animatePopup(popup.jq('popupLeftContainer'));
  }
}
