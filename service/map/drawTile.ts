/*
 * Joins the parts of one map tile into a single SVG string, in which the outline of the land is
 * used by its id as fill, as clip and, below zoom 10, as border.
 */
import { drawCities, drawCityNames } from './cities';
import { colours } from './colours';
import { drawCountryNames, findLand } from './countries';
import { drawCountry, drawVillageNames } from './countryside';
import { drawHouseNumbers } from './houses';
import { SIZE, Tile } from './Tile';
import { drawStreetNames, drawTown } from './town';

const FONT = `font-family="Manrope,'Segoe UI',Roboto,'Helvetica Neue',Arial,sans-serif"`;
/**
 * The white stroke is painted beneath the letters, so it sets them off from the map without
 * thinning them.
 */
const NAMES = `${FONT} text-anchor="middle" dominant-baseline="central" paint-order="stroke" stroke="#fff" stroke-opacity=".8" stroke-width="3" stroke-linejoin="round"`;

/** One tile of the map, as an SVG picture. */
export function drawTile(zoom: number, column: number, row: number): string {
  const tile = new Tile(zoom, column, row);
  // SVG paints in the order of the text, so water comes first and names last. The names stand
  // outside the clipped group, so one near the coast may reach over the water.
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${SIZE}" height="${SIZE}" viewBox="0 0 ${SIZE} ${SIZE}">`,
    `<rect width="${SIZE}" height="${SIZE}" fill="${colours.water}"/>`,
    `<defs>${findLand(tile)}<clipPath id="on-land"><use href="#land"/></clipPath></defs>`,
    `<use href="#land" fill="${colours.land}"/>`,
    `<g clip-path="url(#on-land)" stroke-linejoin="round" stroke-linecap="round">${drawCountry(tile)}${drawCities(tile)}${drawTown(tile)}</g>`,
    zoom < 10 ? `<use href="#land" fill="none" stroke="${colours.border}" stroke-width=".8"/>` : '',
    `<g ${NAMES}>${drawCountryNames(tile)}${drawCityNames(tile)}${drawVillageNames(tile)}${drawStreetNames(tile)}${drawHouseNumbers(tile)}</g>`,
    '</svg>',
  ].join('');
}
