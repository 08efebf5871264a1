import { colours } from './colours';
import { drawCountry, drawVillageNames } from './country';
import { path, SIZE, Tile } from './Tile';
import { drawStreetNames, drawTown } from './town';
import { drawBorders, drawNames, findLand } from './world';

const FONT = `font-family="Manrope,'Segoe UI',Roboto,'Helvetica Neue',Arial,sans-serif"`;
const NAMES = `${FONT} text-anchor="middle" dominant-baseline="central" paint-order="stroke" stroke="#fff" stroke-opacity=".8" stroke-width="3" stroke-linejoin="round"`;

/** One tile of the map, as an SVG picture. */
export function drawTile(zoom: number, column: number, row: number): string {
  const tile = new Tile(zoom, column, row);
  const land = findLand(tile);
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${SIZE}" height="${SIZE}" viewBox="0 0 ${SIZE} ${SIZE}">`,
    `<rect width="${SIZE}" height="${SIZE}" fill="${colours.water}"/>`,
    path(land, { fill: colours.land }),
    `<clipPath id="land">${path(land, { fill: '#000' })}</clipPath>`,
    `<g clip-path="url(#land)" stroke-linejoin="round" stroke-linecap="round">${drawCountry(tile)}${drawTown(tile)}</g>`,
    zoom < 10 ? drawBorders(land) : '',
    `<g ${NAMES}>${drawNames(tile)}${drawVillageNames(tile)}${drawStreetNames(tile)}</g>`,
    '</svg>',
  ].join('');
}
