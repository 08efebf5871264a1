import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { Label } from '#core/ui/common/Label';
import { Validity } from '#core/utils/Validity';
import type { IZone } from '#core/zones/IZone';
import type { IZoneEditor } from '#core/zones/IZoneEditor';
import type { IZoneManager } from '#core/zones/IZoneManager';
import { ZoneColorGenerator } from '#core/zones/ZoneColorGenerator';
import type { ColorChooserControl } from './ColorChooserControl';
import { NamedViewControl } from './NamedViewControl';

/** Tells which zone it is, and edits its name and colour while its outline is edited on the map. */
export class ZoneViewControl extends NamedViewControl<IZone, IZoneEditor> {
  static {
    Classes.createClass(ZoneViewControl, 'core.ui.ZoneViewControl');
  }

  private readonly m_onOutlineChanged = (_event: unknown, isClosed: boolean, validity: Validity) =>
    this.showHint(isClosed, validity);

  override onCreated(): void {
    super.onCreated();
    const chooser = this.getColorChooser();
    chooser.setPalette(ZoneColorGenerator.ZONE_COLORS);
    chooser.on('colorSelected', (_event, color: string) => this.m_editor?.setColor(color));
  }

  protected getTextId(): string {
    return 'ZONE';
  }

  protected deleteRecord(zone: IZone): Outcome<[], RequestFailure> {
    return this.getManager().deleteZone(zone);
  }

  /** A new zone that nobody wants to keep goes with its edit. */
  protected override cancelEditing(editor: IZoneEditor): void {
    if (editor.getIsNew()) this.getManager().deleteZone(this.m_view!.getDataModel()!);
    else editor.cancel();
  }

  protected override doBindView(): void {
    super.doBindView();
    this.m_view!.on('outlineChanged', this.m_onOutlineChanged);
  }

  protected override doUnBindView(): void {
    this.m_view!.off('outlineChanged', this.m_onOutlineChanged);
    super.doUnBindView();
  }

  protected override doFillFromDataModel(): void {
    super.doFillFromDataModel();
    this.jq('colorMark').css('background', this.m_view!.getDataModel()!.getColor());
  }

  protected override onBeginEditing(): void {
    super.onBeginEditing();
    this.getColorChooser().setColor(this.m_editor!.getColor());
    this.showHint(!this.m_view!.getDataModel()!.isTemporary());
  }

  /** What can be done, or why the zone can't be saved. */
  private showHint(isClosed: boolean, validity?: Validity): void {
    const label = this.ui<Label>('hintLabel')!;
    const hint = isClosed ? 'ZONE_CHANGE_HINT' : 'ZONE_DRAW_HINT';
    const isCrossed = validity === Validity.PARTIALLY_VALID;
    const text = Strings.get(isCrossed ? 'ZONE_CROSSED_HINT' : hint);
    label.get$Dom().attr('data-wrong', String(isCrossed));
    // A screen reader would tell the same one again at each corner.
    if (text !== label.getText()) label.setText(text);
  }

  private getColorChooser(): ColorChooserControl {
    return this.ui<ColorChooserControl>('colorChooser')!;
  }

  private getManager(): IZoneManager {
    return appDomain.app.getZoneManager!();
  }
}

export type IZoneViewControl = ZoneViewControl;
