import { BaseLayer } from '#core/layers/google/BaseLayer';
import type { IMarkerLayer } from '#core/layers/markers/IMarkerLayer';
import type { IMarkerView, MarkerOptions } from '#core/layers/markers/IMarkerView';
import { Strings } from '#core/resources/Strings';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { MarkerView } from './MarkerView';

export class MarkerLayer extends BaseLayer<IMarkerView> implements IMarkerLayer {
  static {
    Classes.createClass(MarkerLayer, 'core.layers.markers.google.MarkerLayer');
  }

  getName(): string {
    return Strings.get('MARKERS');
  }

  addMarker(options: MarkerOptions): IMarkerView | undefined {
    if (this.m_views.getItem(options.id)) return undefined;
    const place = { $placementContainer: this.m_$container, overlay: this.m_overlay, layer: this };
    const marker = create(MarkerView, { ...options, ...place });
    this.m_views.addItem(options.id, marker);
    marker.draw();
    return marker;
  }

  removeMarker(marker: IMarkerView): void {
    this.dismiss(marker);
    this.m_views.removeItem(marker.getId()!);
  }

  removeAllMarkers(): void {
    for (const marker of this.m_views.toArray()) this.dismiss(marker);
    this.m_views.removeAllItems();
  }

  protected override doSetParams(): boolean {
    return Boolean(this.m_map);
  }

  protected override draw(): void {
    for (const marker of this.m_views.toArray()) marker.draw();
  }

  private dismiss(marker: IMarkerView): void {
    marker.setIsSelected(false);
    marker.remove();
  }
}
