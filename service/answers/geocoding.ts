/*
 * Turns places into addresses and addresses into places, within one town. One page answers with a
 * single line of address. The other chooses findAddress or findPlaces by whether latlng was sent,
 * and both write their results through describe. Coordinates arrive as text and go through
 * readPlace before nearestHouse gets them.
 */
import { type Context, MAP_KEY, type Pages } from '../Context';
import { reject } from '../Refusal';
import { findHouse, nearestHouse, type Place, STREETS, TOWN } from '../world/town';
import type { Data } from '../xml';

/** Farther from any street there is no address. */
const REACH = 400;

const MAX_PLACES = 5;

/** What a map shows around a place that was found, in degrees to each side. */
const MARGIN = 0.002;

export const pages: Pages = {
  'GET geocoding/': (context) => {
    checkKey(context);
    if (context.text('format') !== 'short_json') reject('an unknown format');
    const { street, house, metres } = nearestHouse(readPlace(context.text('search')));
    // A place out of reach is no error: the answer is just empty.
    return metres > REACH ? {} : { address: `${street}, ${house}, ${TOWN}` };
  },

  /** Finds places by an address, or an address by its place, and answers in Google's format. */
  'GET geocoding/g/json': (context) => {
    const results = context.has('latlng') ? findAddress(context) : findPlaces(context);
    return { status: results.length ? 'OK' : 'ZERO_RESULTS', results };
  },
};

function checkKey(context: Context): void {
  if (context.text('access_key') !== MAP_KEY) reject('an unknown access_key');
}

function readPlace(text: string): Place {
  // "53.5,10" is a place. A missing or third part is rejected, and so is text that Number turns
  // into NaN.
  const [lat, lng, ...others] = text.split(',').map(Number);
  const isPlace = Number.isFinite(lat) && Number.isFinite(lng) && !others.length;
  return isPlace ? { lat, lng } : reject('no place');
}

function findAddress(context: Context): Data[] {
  const { street, house, place, metres } = nearestHouse(readPlace(context.text('latlng')));
  return metres > REACH ? [] : [describe(street, house, place)];
}

/** "linden 14, Hamburg" is in the Lindenstraße; without a number it is found by its first house. */
function findPlaces(context: Context): Data[] {
  checkKey(context);
  const [street = '', ...rest] = context.text('address').toLowerCase().split(',');
  // After the first comma only blanks, digits or the town may follow; anything else means a place
  // elsewhere and gives no results.
  const isElsewhere = rest.some((part) => part.trim() && !/^[\d\s]+$/.test(part) && !isTown(part));
  const name = street.replace(/\d+\s*$/, '').trim();
  if (!name || isElsewhere) return [];
  // The number may follow the street directly or after a comma: "linden 14" and "linden, 14" both
  // give 14. Without digits it is 1.
  const house = Number(/\d+/.exec([street, ...rest].join())?.[0] ?? 1);
  // The set keeps one result for a name, even if several entries of STREETS share it.
  const names = new Set(STREETS.map((one) => one.name));
  return [...names]
    .filter((one) => one.toLowerCase().startsWith(name))
    .slice(0, MAX_PLACES)
    .map((one) => describe(one, house, findHouse(one, house)!));
}

/**
 * A beginning of the town's name is enough: "hamb" passes for Hamburg. The text has to be
 * lower-cased already, as findPlaces does.
 */
const isTown = (text: string): boolean => TOWN.toLowerCase().startsWith(text.trim());

const component = (type: string, name: string): Data => ({
  types: [type],
  short_name: name,
  long_name: name,
});

function describe(street: string, house: number, { lat, lng }: Place): Data {
  return {
    formatted_address: `${street} ${house}, ${TOWN}`,
    address_components: [
      component('street_number', String(house)),
      component('route', street),
      component('administrative_area_level_3', TOWN),
    ],
    geometry: {
      location: { lat, lng },
      viewport: {
        southwest: { lat: lat - MARGIN, lng: lng - MARGIN },
        northeast: { lat: lat + MARGIN, lng: lng + MARGIN },
      },
    },
  };
}
