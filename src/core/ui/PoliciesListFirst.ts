import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { PoliciesList } from './PoliciesList';

/** The screen on which the user accepts the policies of a tracker before he can work with it. */
export class PoliciesListFirst extends PoliciesList {
  static {
    Classes.createClass(PoliciesListFirst, 'core.ui.PoliciesListFirst');
  }

  override onCreated(): void {
    super.onCreated();
    this.ui('changeUserButton')!.on('vclick', () => appDomain.app.getUIManager().changeUser());
  }

  override onBackButtonClick(): void {
    this.goToPage('trackerChooserPage');
  }
}
