import { DAY } from '../seconds';
import { findByRegCode, type World } from './World';

declare module './World' {
  interface World {
    /** The oldest first. */
    reviews: Review[];
  }
}

/** An inspection of a vehicle that its driver carries out. */
export interface Review {
  id: number;
  /** The vehicle's. */
  contractId: number;
  /** Unix time, in seconds; the end is missing while the review is open. */
  start: number;
  end?: number;
  checks: ReviewGroup<Check>[];
  photos: ReviewGroup<RequiredPhoto>[];
  /** How many photos of damages were sent. */
  damages: number;
}

export interface ReviewGroup<Item> {
  codeName: string;
  name: string;
  description: string;
  items: Item[];
}

export interface Check {
  id: number;
  name: string;
  description: string;
  /** Missing until somebody has answered. */
  isFine?: boolean;
}

interface RequiredPhoto {
  id: number;
  name: string;
  description: string;
  /** Names the picture that shows what to photograph. */
  codeName: string;
  /** Of the stored picture, once there is one. */
  guid?: string;
}

type Kind = [codeName: string, name: string, description: string, items: readonly string[][]];

/** Of each check its name, and what to look at. */
const CHECKS: Kind[] = [
  [
    'outside',
    'Outside',
    'Walk round the vehicle once.',
    [
      ['Lights and indicators work', 'Front and back, left and right'],
      ['Tyres are in order', 'At least 3 mm of tread, no cuts'],
      ['Windows and mirrors are whole', ''],
      ['Number plates are clean', ''],
    ],
  ],
  [
    'equipment',
    'On board',
    'What has to be in the vehicle.',
    [
      ['Warning triangle', ''],
      ['First-aid kit', 'Look at its date'],
      ['High-visibility vest', ''],
    ],
  ],
];

/** Of each photo its name, what it shall show and the name of its example. */
const PHOTOS: Kind[] = [
  [
    'body',
    'The vehicle from outside',
    'The whole side has to be in the picture.',
    [
      ['Front', 'With the number plate', 'Front'],
      ['Rear', 'With the number plate', 'Rear'],
      ['Left side', '', 'Left'],
      ['Right side', '', 'Right'],
    ],
  ],
  ['dashboard', 'Dashboard', 'With the ignition on.', [['Odometer', 'Its figures can be read', 'Dashboard']]],
];

/** Whose vehicles have reviews: days since the start of each, and how many of its groups are done. */
const REVIEWS: [regCode: string, days: number, done: number][] = [
  ['HH AB 214', 190, 4],
  ['HH AB 908', 94, 4],
  ['HH AB 214', 2, 1],
  ['HH AB 908', 1, 0],
];

export function begin(world: World, now: number): void {
  const seconds = Math.floor(now / 1000);
  world.reviews = REVIEWS.map(([regCode, days, done], index) => {
    const { profileId } = findByRegCode(world, regCode);
    const start = seconds - days * DAY;
    return makeReview(301 + index, profileId, start, done);
  });
}

function makeReview(id: number, contractId: number, start: number, done: number): Review {
  let lastId = id * 100;
  const isWhole = done === CHECKS.length + PHOTOS.length;
  return {
    id,
    contractId,
    start,
    ...(isWhole && { end: start + DAY }),
    checks: CHECKS.map(([codeName, name, description, items], index) => ({
      codeName,
      name,
      description,
      items: items.map(([title = '', hint = '']) => ({
        id: ++lastId,
        name: title,
        description: hint,
        ...(index < done && { isFine: true }),
      })),
    })),
    photos: PHOTOS.map(([codeName, name, description, items], index) => ({
      codeName,
      name,
      description,
      items: items.map(([title = '', hint = '', example = '']) => ({
        id: ++lastId,
        name: title,
        description: hint,
        codeName: example,
        ...(index + CHECKS.length < done && { guid: `picture-${lastId}` }),
      })),
    })),
    damages: 0,
  };
}
