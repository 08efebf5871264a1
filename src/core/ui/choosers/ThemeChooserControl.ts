import { consts } from '#core/consts/constants';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';

const NAMES: Record<string, string> = { Light: 'LIGHT_THEME_NAME', Dark: 'DARK_THEME_NAME' };

/** Lets the user choose the colours of the application, by their name or by a sample. */
export class ThemeChooserControl extends BaseUIControl {
  static {
    Classes.createClass(ThemeChooserControl, 'core.ui.ThemeChooserControl');
  }

  override onCreated(): void {
    super.onCreated();
    const { app } = appDomain;
    const list = this.getList();
    list.setRenderer((theme, $row) => void $row.find('#name').text(Strings.get(NAMES[theme] ?? '') || theme));
    list.setDataProvider(consts.STRING_THEMES);
    list.setSelectedItem(app.getColorTheme(), { scrollTo: true });
    list.onChosen((theme) => app.onChangeColorTheme(theme));
    for (const theme of Object.keys(NAMES))
      this.jq(`themeExampleContainer${theme}`).on('vclick', () => {
        app.onChangeColorTheme(theme);
        list.setSelectedItem(theme, { scrollTo: true });
      });
    this.updateControl();
  }

  override updateControl(): void {
    super.updateControl();
    this.getList().invalidateData();
  }

  private getList(): List<string> {
    return this.ui<List<string>>('list')!;
  }
}

export type IThemeChooserControl = ThemeChooserControl;
