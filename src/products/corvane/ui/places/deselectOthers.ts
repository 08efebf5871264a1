import type { ILayer } from '#core/layers/ILayer';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';

/**
 * Deselects all on a map but what one layer has selected: there is one selected thing at a time. An address that was
 * found keeps its box, without which nobody could take it off the map.
 */
export function deselectOthers(map: GoogleMapControl, layer?: Pick<ILayer, 'getId'>): void {
  map
    .getLayerManager()
    .getCollection()
    .forEach((other) => {
      if (other.getId() !== layer?.getId() && other !== map.getMarkerLayer()) other.setIsAllSelected(false);
    });
}
