import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Classes } from '#core/system/Classes';
import type { IZone } from '#core/zones/IZone';
import type { IZoneEditor } from '#core/zones/IZoneEditor';
import type { IZoneManager } from '#core/zones/IZoneManager';
import { ZoneTypes } from '#core/zones/ZoneTypes';
import type { NamedView } from './NamedViewControl';
import { NamedViewListControl } from './NamedViewListControl';

type ZoneRowView = NamedView<IZone, IZoneEditor>;

/** The zones on the map. When the user begins to draw a new one it tells of "zoneAdded". */
export class ZoneViewListControl extends NamedViewListControl<IZone, IZoneEditor, IZoneManager> {
  static {
    Classes.createClass(ZoneViewListControl, 'core.ui.ZoneViewListControl');
  }

  protected getTextId(): string {
    return 'ZONE';
  }

  protected createRecord(manager: IZoneManager): Outcome<[IZone], unknown[]> {
    const zone = manager.createZone({ type: ZoneTypes.POLYGON }, true)!;
    return manager.addZone(zone).then(() => zone);
  }

  protected deleteRecord(zone: IZone, manager: IZoneManager): Outcome<[], RequestFailure> {
    return manager.deleteZone(zone);
  }

  protected onAdded(): void {
    this.trigger('zoneAdded');
  }

  /** A new zone that nobody wants to keep goes with its edit. */
  protected override cancelEditing(view: ZoneRowView): void {
    if (view.getDataModelEditor().getIsNew()) this.m_layer!.getManager()!.deleteZone(view.getDataModel()!);
    else super.cancelEditing(view);
  }

  protected override renderRow(view: ZoneRowView, $row: JQuery, isFirst: boolean): void {
    super.renderRow(view, $row, isFirst);
    $row.find('#colorMark').css('background', view.getDataModel()!.getColor());
  }
}

export type IZoneViewListControl = ZoneViewListControl;
