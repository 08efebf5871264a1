/*
 * Lists crashes, takes and changes drivers' reports, marks crashes as confirmed or false, and
 * writes one as a page. The crashes of all vehicles are in one list of the world and point to
 * their vehicle by contractId, which findCrashes compares with profileId. Updates and verdicts
 * start from findCrash, which looks only through the vehicles of the session's account, so another
 * account's crash is refused like an unknown id. Pages differ in how they name the session, so
 * that name is passed along.
 */
import { type Context, type Pages, writePage } from '../Context';
import { reject } from '../Refusal';
import type { Crash } from '../world/crashes';
import { addressAt } from '../world/town';
import type { Vehicle } from '../world/World';
import { type Data, escapeMarkup, writeFlag } from '../xml';

const PAGES = 'accounts/v1_5/af';

/** Most of these pages call the session "sessionId". */
const SESSION = 'sessionId';

export const pages: Pages = {
  /** Of one vehicle or, without a contract, of all. */
  [`GET ${PAGES}/crashesget.aspx`]: (context) => {
    // This also decides the shape: contract, name and origin are added only when all vehicles are
    // listed. For one vehicle the spread of false adds nothing.
    const isOne = context.has('contractid');
    const vehicles = isOne ? [context.contract()] : findVehicles(context, 'sessionid');
    return {
      crashes: {
        crash: vehicles.flatMap((vehicle) =>
          findCrashes(context, vehicle).map((crash) => ({
            ...writeCrash(crash),
            ...(!isOne && {
              contractid: vehicle.profileId,
              trackername: vehicle.name,
              isuserdefinedcrash: String(crash.isByDriver),
            }),
          })),
        ),
      },
    };
  },

  [`GET ${PAGES}/crashescountunconfirmed.aspx`]: (context) => ({
    count: findVehicles(context, 'sessionid')
      .flatMap((vehicle) => findCrashes(context, vehicle))
      .filter(({ isConfirmed }) => !isConfirmed).length,
  }),

  [`GET ${PAGES}/crashadd.aspx`]: (context) => {
    const { profileId } = context.contract('contractid', context.session(SESSION));
    const { crashes } = context.world;
    // One more than the highest id: after 3 and 7 comes 8. The 0 lets an empty list start at 1,
    // since Math.max without arguments is -Infinity.
    const id = Math.max(0, ...crashes.map((crash) => crash.id)) + 1;
    // A driver's own report counts as confirmed from the start, so it does not raise the number of
    // unconfirmed crashes. Push and speed are not part of a report and start at zero.
    crashes.push({
      id,
      contractId: profileId,
      push: [0, 0, 0],
      speed: 0,
      isConfirmed: true,
      isByDriver: true,
      ...readReport(context),
    });
    return { crashid: id };
  },

  [`GET ${PAGES}/crashupdate.aspx`]: (context) => {
    const crash = findCrash(context);
    const { profileId } = context.contract('contractid', context.session(SESSION));
    // findCrash accepts a crash of any vehicle of the account, so the contract named in the
    // request has to be compared as well.
    if (crash.contractId !== profileId) reject('a crash of another contract');
    // Replaces time, place, address and description together; the id, the contract, push, speed
    // and both flags stay.
    Object.assign(crash, readReport(context));
    return {};
  },

  [`GET ${PAGES}/confirmcrash.aspx`]: (context) => answer(context, true),

  [`GET ${PAGES}/markcrashasfalse.aspx`]: (context) => answer(context, false),

  [`GET ${PAGES}/crashreportdownload.aspx`]: (context) => {
    const { profileId, name } = context.contract('TrackerProfileId');
    const id = context.wholeNumber('CrashLogId');
    // Id and contract have to match together, so a crash of another vehicle gets the same refusal
    // as an unknown id.
    const crash = context.world.crashes.find((one) => one.id === id && one.contractId === profileId);
    if (!crash) return reject('no crash of this vehicle');
    // crash.time is in seconds, while Date takes milliseconds. Without a stored address, one is
    // derived from the place.
    const lines = [
      `Vehicle: ${name}`,
      `Time: ${new Date(crash.time * 1000).toISOString()}`,
      `Place: ${crash.address || addressAt(crash.place)}`,
      `Speed: ${crash.speed} km/h`,
      crash.description,
    ];
    // Address and description can come from a request, so each line is escaped before it is put
    // between tags.
    return writePage('Crash report', lines.map((line) => `<p>${escapeMarkup(line)}</p>`).join(''));
  },
};

const findVehicles = (context: Context, session: string): Vehicle[] =>
  context.vehiclesOf(context.session(session).account);

const findCrashes = ({ world }: Context, { profileId }: Vehicle): Crash[] =>
  world.crashes.filter(({ contractId }) => contractId === profileId);

function findCrash(context: Context): Crash {
  const id = context.wholeNumber('crashlogid');
  const crashes = findVehicles(context, SESSION).flatMap((vehicle) => findCrashes(context, vehicle));
  return crashes.find((crash) => crash.id === id) ?? reject('no crash of this account');
}

/**
 * Sets the flag on the crash in the world's list itself, so a later verdict simply replaces an
 * earlier one.
 */
function answer(context: Context, isConfirmed: boolean): Data {
  findCrash(context).isConfirmed = isConfirmed;
  return {};
}

const readReport = (context: Context) => ({
  time: context.wholeNumber('eventdate'),
  place: { lat: context.amount('latitude'), lng: context.amount('longitude') },
  address: context.text('address'),
  description: context.text('description'),
});

/**
 * toFixed makes text of the numbers: a push of 0 is written as "0.00", and coordinates get six
 * decimals.
 */
const writeCrash = ({ id, time, place, address, push, speed, description, isConfirmed }: Crash): Data => ({
  crashlogid: id,
  address: address || addressAt(place),
  time,
  maxaccelerationx: push[0].toFixed(2),
  maxaccelerationy: push[1].toFixed(2),
  maxaccelerationz: push[2].toFixed(2),
  speed,
  confirmedcrash: writeFlag(isConfirmed),
  description,
  longitude: place.lng.toFixed(6),
  latitude: place.lat.toFixed(6),
});
