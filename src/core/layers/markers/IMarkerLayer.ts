import type { ILayer } from '#core/layers/ILayer';
import type { IMarkerView, MarkerOptions } from './IMarkerView';

/** Marks that come and go, such as the address that was searched for. */
export interface IMarkerLayer extends ILayer<IMarkerView> {
  /** None is added while there is one with the same id. */
  addMarker(options: MarkerOptions): IMarkerView | undefined;
  removeMarker(marker: IMarkerView): void;
  removeAllMarkers(): void;
}
