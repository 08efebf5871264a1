import { getLocaleLang } from '#core/application/locale';
import { consts } from '#core/consts/constants';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';

/** Lets the user choose the language of the application, which then starts again in it. */
export class LocaleChooserControl extends BaseUIControl {
  static {
    Classes.createClass(LocaleChooserControl, 'core.ui.LocaleChooserControl');
  }

  override onCreated(): void {
    super.onCreated();
    const { app } = appDomain;
    const list = this.ui<List<string>>('list')!;
    list.setRenderer((locale, $row) => {
      const name = consts.LOCALES_NAMES?.[locale] ?? locale;
      $row.find('#name').attr('lang', getLocaleLang(locale)).text(name);
    });
    list.setDataProvider([...new Set(consts.STRING_LOCALES)]);
    list.setSelectedItem(app.getLocale(), { scrollTo: true });
    list.onChosen((locale) => {
      if (locale !== app.getLocale()) app.setLocale(locale);
    });
  }
}

export type ILocaleChooserControl = LocaleChooserControl;
