import type { IMapType } from '#core/geo/maps/google/IMapType';
import type { IMapTypeManager } from '#core/geo/maps/google/IMapTypeManager';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import { setOptions } from '#core/ui/common/optionSets';

/** Lets the user choose among the types of a map. */
export class GoogleMapTypeSwitcher extends BaseUIControl {
  static {
    Classes.createClass(GoogleMapTypeSwitcher, 'core.ui.GoogleMapTypeSwitcher');
    setOptions(GoogleMapTypeSwitcher, { default: { css: 'halvern-GoogleMapTypeSwitcherList' } });
  }

  private m_mapTypeManager?: IMapTypeManager;
  private readonly m_onSelected = () => this.getList().setSelectedItem(this.m_mapTypeManager!.getSelected());

  override onCreated(): void {
    super.onCreated();
    this.getList().setRenderer((type, $row) => void $row.find('#name').text(Strings.get(type.getId())));
    this.getList().onChosen((type) => this.setSelectedType(type.getId()));
  }

  override remove(): void {
    WatchHelper.removeWatch('setSelected', this.m_mapTypeManager, this.m_onSelected);
    super.remove();
  }

  setMapTypeManager(manager: IMapTypeManager): void {
    WatchHelper.removeWatch('setSelected', this.m_mapTypeManager, this.m_onSelected);
    this.m_mapTypeManager = manager;
    this.getList().setDataProvider(manager.getMapTypes());
    this.m_onSelected();
    WatchHelper.addWatch('setSelected', manager, this.m_onSelected);
  }

  getSelectedType(): IMapType | undefined {
    return this.getList().getSelectedItem();
  }

  setSelectedType(typeId: string): void {
    this.m_mapTypeManager?.setSelected(typeId);
  }

  private getList(): List<IMapType> {
    return this.ui<List<IMapType>>('list')!;
  }
}

export type IGoogleMapTypeSwitcher = GoogleMapTypeSwitcher;
