import $ from 'jquery';
import { findBounds } from '#core/geo/findBounds';
import type { GeoBounds } from '#core/geo/IGeoObject';
import { setDrawing } from '#core/geo/maps/drawing';
import { WatchHelper } from '#core/helpers/WatchHelper';
import { keepInView } from '#core/layers/keepInView';
import { GeoPoint } from '#core/math/GeoPoint';
import { Classes } from '#core/system/Classes';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { UIFactory } from '#core/ui/common/UIFactory';
import { Validity } from '#core/utils/Validity';
import { NameValidator } from '#core/validators/NameValidator';
import type { IZoneEditor } from '#core/zones/IZoneEditor';
import { ZoneFigure } from './ZoneFigure';
import { ZonePolygonView } from './ZonePolygonView';

/**
 * A zone whose outline can be edited on the map. Beside a corner that is tapped, a menu opens. It tells of
 * "outlineChanged", whether that is closed, after which taps on the map add no more corners, and how valid it is.
 */
export class ZonePolygonEditableView extends ZonePolygonView {
  static {
    Classes.createClass(ZonePolygonEditableView, 'core.layers.zones.google.ZonePolygonEditableView');
  }

  /** Only while the zone is edited. */
  private m_figure?: ZoneFigure;
  private m_menu?: BaseUIControl;
  /** The corner whose menu is open. */
  private m_menuCorner?: number;
  private readonly m_validate = () => void this.validate();
  private readonly m_recolor = () => this.m_figure!.recolor();
  private readonly m_closeMenu = () => this.closeMenu();

  getGeometryValidity(): Validity {
    return this.m_figure?.getValidity() ?? Validity.VALID;
  }

  /** While it is edited, a zone is valid with a name and an area. */
  override doValidate(): boolean {
    if (!this.m_figure) return true;
    const isNamed = new NameValidator().validate(this.m_dataModelEditor!.getName());
    return isNamed && this.m_figure.getValidity() === Validity.VALID;
  }

  /** The map shows all that is being drawn. */
  override getBounds(): GeoBounds | null {
    return (this.m_figure && findBounds(this.m_figure.getCorners())) ?? super.getBounds();
  }

  /** While the zone is edited, the place of its name is that of the menu. */
  override draw(): void {
    if (!this.m_figure) super.draw();
    else {
      const corner = this.m_figure.getCorners()[this.m_menuCorner ?? -1];
      this.place(corner && this.m_overlay.getProjection()?.fromLatLngToDivPixel(corner));
    }
  }

  protected override doInvalidateEditing(): void {
    this.m_figure?.clear();
    this.m_map.off('click', this.m_closeMenu);
    setDrawing(this.m_map, this.m_isEditing);
    this.m_figure = this.m_isEditing ? this.createFigure(this.m_dataModelEditor!) : undefined;
    this.m_$dom.attr('data-editing', String(this.m_isEditing));
    this.closeMenu();
    this.validate();
    this.invalidatePos();
  }

  protected override onDataModelEditorCommitting(): void {
    this.closeMenu();
    const corners = this.m_figure!.getValidCorners();
    this.m_dataModelEditor!.setPoints(corners.map(({ lat, lng }) => new GeoPoint(lng, lat)));
  }

  /** A new zone is drawn corner by corner. */
  private createFigure(editor: IZoneEditor): ZoneFigure {
    const isNew = this.getDataModel().isTemporary();
    const corners = isNew ? [] : this.getPlaces();
    WatchHelper.addWatch('getName', editor, this.m_validate);
    WatchHelper.addWatch('getColor', editor, this.m_recolor);
    this.m_map.on('click', this.m_closeMenu);
    const figure = new ZoneFigure(this.m_map, this.m_overlay, corners, !isNew, editor);
    return figure
      .on('areaTap', () => this.trigger('polygonClick'))
      .on<number>('cornerTap', (_, index) => this.openMenu(index))
      .on('changed', () => {
        this.closeMenu();
        this.validate();
        this.trigger('outlineChanged', [figure.getIsClosed(), figure.getValidity()]);
      });
  }

  private openMenu(index: number): void {
    const figure = this.m_figure!;
    const canClose = !figure.getIsClosed() && index === 0;
    this.m_menu ??= this.createMenu();
    this.m_menuCorner = index;
    const [closeButton, removeButton] = ['closeContourButton', 'removeVertexButton'].map(
      (id) => this.m_menu!.ui(id)!,
    );
    closeButton.setVisible(canClose);
    closeButton.setDisabled(figure.getValidity() !== Validity.VALID);
    removeButton.setDisabled(!figure.canRemoveCorner(index));
    this.draw();
    keepInView(this.m_menu.get$Dom()[0], this.m_map, this.m_overlay);
    (canClose ? closeButton : removeButton).focus();
  }

  private closeMenu(): void {
    this.m_menuCorner = undefined;
    this.draw();
  }

  /** Few of all zones are ever edited. */
  private createMenu(): BaseUIControl {
    const $declaration = $(UIFactory.createHtmlDeclaration('Container', 'zoneMenu')).appendTo(this.m_$dom);
    const menu = UIFactory.createControl($declaration, this.m_uiManager)!;
    menu.ui('closeContourButton')!.on('vclick', () => this.m_figure!.close());
    menu.ui('removeVertexButton')!.on('vclick', () => this.m_figure!.removeCorner(this.m_menuCorner!));
    // It is gone now, and the keyboard goes on from the map.
    menu.on('vclick', () => this.m_map.getDiv().focus({ preventScroll: true }));
    return menu;
  }
}
