import { type Coords, TileLayer } from 'leaflet';
import type { TileSource } from '#core/geo/maps/tiles';
import { after } from '#platform/clock';

/** Milliseconds until a tile that did not come is asked for again: a moving phone has gaps in its reception. */
const RETRY = 10_000;

/** The squares of which a map is made. */
export class Tiles extends TileLayer {
  constructor(private readonly source: TileSource) {
    super('', { tileSize: source.tileSize, maxNativeZoom: source.maxZoom, maxZoom: 30 });
    this.on('tileerror', ({ tile }) => {
      after(RETRY, () => {
        // biome-ignore lint/correctness/noSelfAssign: the browser loads it anew
        if (tile.isConnected) tile.src = tile.src;
      });
    });
  }

  override getTileUrl({ x, y, z }: Coords): string {
    return this.source.getTileUrl(x, y, z);
  }
}
