import type { Context, Pages } from '../Context';
import { reject } from '../Refusal';
import type { Place } from '../world/town';
import type { Zone } from '../world/zones';
import { asOneOrMany } from '../xml';

const ZONES = 'POST data/v1_5/tavro_gz';

/** A polygon, the only shape that clients draw. */
const SHAPE = '2';

export const pages: Pages = {
  [`${ZONES}/gz_geozone_get`]: (context) => {
    const zones = findOwn(context).map(({ id, name, color, points }) => ({
      id: String(id),
      name,
      shape: SHAPE,
      color: String(color),
      point: points.map(({ lat, lng }) => ({ lat: String(lat), lng: String(lng) })),
    }));
    return { zone: asOneOrMany(zones) };
  },

  /** Takes a whole zone: a new one, which has the id 0, or another state of one that is there. */
  [`${ZONES}/gz_geozone_set`]: (context) => {
    const id = Number(context.element('geozone/id'));
    if (context.element('geozone/shape') !== SHAPE) reject('an unknown shape');
    const zone = {
      name: context.element('geozone/name'),
      color: Number(context.element('geozone/color')),
      points: readPoints(context),
    };
    const own = findOwn(context);
    if (id) Object.assign(findZone(own, id), zone);
    else own.push({ id: ++context.world.lastZoneId, ...zone });
    return { geozone: { id: String(id || context.world.lastZoneId) } };
  },

  [`${ZONES}/gz_geozone_remove`]: (context) => {
    const own = findOwn(context);
    own.splice(own.indexOf(findZone(own, Number(context.element('geozone/id')))), 1);
    return {};
  },
};

const findOwn = (context: Context): Zone[] => context.world.zones[context.account().accountId];

const findZone = (zones: Zone[], id: number): Zone =>
  zones.find((zone) => zone.id === id) ?? reject('no geozone of this account');

function readPoints(context: Context): Place[] {
  const read = (name: string) => context.elements(`geozone/coordinates/point/${name}`).map(Number);
  const [numbers, lats, lngs] = [read('number'), read('latitude'), read('longitude')];
  if (numbers.length < 3 || numbers.some((number, index) => number !== index + 1)) reject('no outline');
  return lats.map((lat, index) => ({ lat, lng: lngs[index] ?? reject('a point without a longitude') }));
}
