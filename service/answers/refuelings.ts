import type { Pages } from '../Context';
import { reject } from '../Refusal';
import { latestFix } from '../world/driving';
import type { Refueling } from '../world/refuelings';
import { addressAt } from '../world/town';
import type { Data } from '../xml';

const PAGES = 'accounts/v1_5/af';

export const pages: Pages = {
  /** Of all vehicles, the latest first; some or, if nobody says how many, all. */
  [`GET ${PAGES}/refuelingsget.aspx`]: (context) => {
    const names = new Map(context.vehiclesOf().map(({ profileId, name }) => [profileId, name]));
    const from = context.wholeNumber('datestart', 0);
    const to = context.wholeNumber('dateend', context.seconds);
    const offset = context.wholeNumber('offset', 0);
    const limit = context.wholeNumber('limit', Number.POSITIVE_INFINITY);
    const found = context.world.refuelings
      .filter(({ contractId, time }) => names.has(contractId) && time >= from && time <= to)
      .sort((a, b) => b.time - a.time)
      .slice(offset, offset + limit);
    return {
      refuelings: { refueling: found.map((one) => writeRefueling(one, names.get(one.contractId)!)) },
    };
  },

  [`GET ${PAGES}/refuelingadd.aspx`]: (context) => {
    const { refuelings } = context.world;
    const { profileId } = context.contract();
    const [lat, lng] = [context.text('latitude'), context.text('longitude')];
    const id = Math.max(0, ...refuelings.map((one) => one.id)) + 1;
    refuelings.push({
      id,
      contractId: profileId,
      time: context.wholeNumber('eventdate'),
      fuel: context.text('fuelname') || reject('no kind of fuel'),
      amount: context.amount('fuelamount'),
      price: context.amount('fuelprice'),
      description: context.text('fueldescription'),
      place: lat && lng ? { lat: Number(lat), lng: Number(lng) } : undefined,
      address: context.text('address'),
    });
    return { refuelingid: id };
  },

  /** Where a vehicle was; nothing for a time at which nobody knows. */
  'POST data/v1_5/tavro_rpt/get_tracker_position': (context) => {
    const fix = latestFix(context.vehicle(context.element('uid')).motion, Number(context.element('time')));
    return fix ? { sample: { longitude: fix.lng, latitude: fix.lat } } : {};
  },
};

function writeRefueling(refueling: Refueling, trackerName: string): Data {
  const { id, time, fuel, amount, price, place, address } = refueling;
  return {
    RefuelingId: id,
    RefuelingDate: new Date(time * 1000).toISOString(),
    time,
    FuelName: fuel,
    FuelAmount: amount,
    FuelPrice: price,
    FuelCost: (amount * price).toFixed(2),
    IsCounted: 'True',
    TrackerName: trackerName,
    longitude: place?.lng.toFixed(6),
    latitude: place?.lat.toFixed(6),
    address: address || (place && addressAt(place)),
  };
}
