import type { Context, Pages } from '../Context';
import { reject } from '../Refusal';
import { type Fix, FixState, fixes, journeys, latestFix, type Motion, PARKED_STEP } from '../world/driving';
import { lookUp } from '../world/World';
import { writePlace } from '../writePlace';
import type { Data } from '../xml';

/** How far back an update may reach, in seconds. */
const REACH = 3600;
const TOO_FAR = 700_000;

type Find = (motion: Motion, context: Context) => Fix[];

/** The parts of a live route that can be asked for. */
const LIVE: Record<string, Find> = {
  route_begin: (motion, { seconds }) => findPresent(motion, seconds),
  route_begin_watch: findDrive,
  route_update: (motion, context) =>
    isTooFar(context)
      ? findPresent(motion, context.seconds).slice(-1)
      : fixes(motion, context.wholeNumber('start_time') + 1, context.seconds),
};

export const pages: Pages = {
  'POST data/v1_5/tavro_gr/gr_get_route_syn': (context) => {
    const method = context.text('n');
    const find = lookUp(LIVE, method) ?? reject('an unknown n');
    checkForm(context);
    return {
      ...(method === 'route_update' && isTooFar(context) && REFUSAL),
      reqtime: context.seconds,
      tracker: context.vehicles('tracker/imei').map(({ imei, motion }) => ({
        imei,
        p: find(motion, context).map(writePoint),
      })),
    };
  },
};

/** What every request for a route says about its answer. */
export function checkForm(context: Context): void {
  if (context.text('format') !== 'application/json') reject('an unknown format');
  if (!/^-?\d+$/.test(context.text('timezone_offset'))) reject('timezone_offset is no number');
}

const REFUSAL = { errorcode: TOO_FAR, message: 'The start time lies too far back.' };

const isTooFar = (context: Context) => context.wholeNumber('start_time') < context.seconds - REACH;

/** Where the vehicle is, and before that where it was parked, if it was. */
function findPresent(motion: Motion, now: number): Fix[] {
  const latest = latestFix(motion, now);
  if (latest?.state !== FixState.PARKING) return latest ? [latest] : [];
  const since = 'since' in motion ? motion.since : journeys(motion, 0, now).at(-1)!.end;
  const beginning = fixes(motion, since, since + PARKED_STEP).find(
    ({ state }) => state === FixState.PARKING_BEGIN,
  );
  return beginning ? [beginning, latest] : [latest];
}

/** The whole way since the vehicle set off; one that stands has none. */
function findDrive(motion: Motion, { seconds }: Context): Fix[] {
  const drive = journeys(motion, seconds, seconds).at(-1);
  return drive ? fixes(motion, drive.start, seconds) : findPresent(motion, seconds);
}

/** A fix as the routes service writes it. */
export const writePoint = ({ time, speed, angle, satellites, state, ...place }: Fix): Data => ({
  state,
  pt: {
    time: { gps_time: time },
    gps: { ...writePlace(place), speed, angle, alt: 12, sat: satellites },
  },
});
