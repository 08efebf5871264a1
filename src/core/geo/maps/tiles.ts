import { format } from '#core/utils/format';
import { settings } from '#platform/settings';
import type { LatLng } from './IGeoMap';

/** Where a map takes its tiles from. */
export interface TileSource {
  name: string;
  /** The side of a tile in pixels. */
  tileSize: number;
  maxZoom: number;
  getTileUrl(x: number, y: number, zoom: number): string;
  /** How the tiles lay the world out in a square of 256 pixels, if not as others do. */
  projection?: { toPixel(place: LatLng): Pixel; toPlace(pixel: Pixel): LatLng };
}

interface Pixel {
  x: number;
  y: number;
}

/** The open street map. */
export const OSM_TILES: TileSource = {
  name: 'OpenStreetMap',
  tileSize: 256,
  maxZoom: 18,
  getTileUrl: (x, y, z) => format(settings.mapTiles, { x, y, z }),
};

/** What a map offers to those who choose how it looks. */
export interface TypedMap {
  /** The looks that the map has itself. */
  readonly ownTypes: readonly string[];
  /** Shows one of the map's own types, or the tiles registered under an id. */
  setMapType(type: string | undefined): void;
  registerTiles(id: string, tiles: TileSource): void;
}
