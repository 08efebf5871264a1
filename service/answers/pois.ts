import type { Context, Pages } from '../Context';
import { reject } from '../Refusal';
import type { Poi } from '../world/pois';
import { asOneOrMany } from '../xml';

const POIS = 'POST data/v1_5/tavro_gz';

/** What tells a place from the zones that clients send in the same form. */
const KIND = { shape: '1', type: '1', color: '0' };

export const pages: Pages = {
  [`${POIS}/gz_poi_get`]: (context) => {
    const pois = findOwn(context).map(({ id, name, place, type, icon }) => ({
      id: String(id),
      point: { lat: String(place.lat), lng: String(place.lng) },
      POItype: type,
      icon_id: icon,
      name,
    }));
    return { poi: asOneOrMany(pois) };
  },

  /** Takes a whole place: a new one, which has the id 0, or another state of one that is there. */
  [`${POIS}/gz_poi_set`]: (context) => {
    const id = Number(context.element('geozone/id'));
    for (const [name, value] of Object.entries(KIND))
      if (context.element(`geozone/${name}`) !== value) reject(`no place by its ${name}`);
    const poi = {
      name: context.element('geozone/name'),
      place: { lat: readDegrees(context, 'latitude'), lng: readDegrees(context, 'longitude') },
      type: context.elements('geozone/POItype')[0],
      icon: context.elements('geozone/icon_id')[0],
    };
    const own = findOwn(context);
    if (id) Object.assign(findPoi(own, id), poi);
    else own.push({ id: ++context.world.lastPoiId, ...poi });
    return { geozone: { id: String(id || context.world.lastPoiId) } };
  },

  [`${POIS}/gz_poi_remove`]: (context) => {
    const own = findOwn(context);
    own.splice(own.indexOf(findPoi(own, Number(context.element('geozone/id')))), 1);
    return {};
  },
};

const findOwn = (context: Context): Poi[] => context.world.pois[context.account().accountId];

const findPoi = (pois: Poi[], id: number): Poi =>
  pois.find((poi) => poi.id === id) ?? reject('no place of this account');

function readDegrees(context: Context, name: string): number {
  const degrees = Number.parseFloat(context.element(`geozone/coordinates/point/${name}`));
  return Number.isNaN(degrees) ? reject(`no ${name}`) : degrees;
}
