import { Content, type Pages } from '../Context';
import { drawTile } from '../map/drawTile';

const MAX_ZOOM = 20;

/** Tiles that were drawn, the oldest first. */
const known = new Map<string, string>();
const KEPT_TILES = 2000;

/** The map: "tiles/15/17288/10590.svg" is one square of it, by zoom, column and row. */
export const pages: Pages = {
  'GET tiles/': ({ asked: { path } }) => {
    const [zoom, column, row] = (/^tiles\/(\d+)\/(\d+)\/(\d+)\.svg$/.exec(path)?.slice(1) ?? []).map(Number);
    const isThere = zoom !== undefined && zoom <= MAX_ZOOM && Math.max(column, row) < 2 ** zoom;
    if (!isThere) return new Content('text/plain', 'No such tile', 404);
    const tile = known.get(path) ?? drawTile(zoom, column, row);
    known.set(path, tile);
    if (known.size > KEPT_TILES) known.delete(known.keys().next().value!);
    return new Content('image/svg+xml', tile);
  },
};
