import type { Context, Pages } from '../Context';
import { Refusal, reject } from '../Refusal';
import { type Rate, SERVICE_TYPES, SERVICES, servicesOf } from '../world/rates';
import { lookUp, type Services } from '../world/World';
import { type Data, writeFlag } from '../xml';

const NOT_PLUGGABLE = 100401;
const ENABLED = 1;
const DISABLED = 2;

export const pages: Pages = {
  'GET accounts/v1_5/sf/RatesServicesDescription.aspx': (context) => {
    context.session();
    return {
      rate: Object.values(context.world.rates).map(({ id, name, description }) => ({
        id,
        name,
        description,
      })),
      service: Object.entries(SERVICES).map(([id, service]) => ({
        id,
        servicetypeid: SERVICE_TYPES[service.type],
        servicetypename: service.type,
        name: service.name,
        uservisible: writeFlag(service.visible),
        description: service.description,
      })),
    };
  },

  'GET accounts/v1_5/sf/RatesServices.aspx': (context) => {
    const account = context.account();
    return {
      user: { rate: rateEntry(context, account, true) },
      trackers: account.vehicles.map((imei) => ({
        imei,
        rate: rateEntry(context, context.world.vehicles[imei], true),
      })),
    };
  },

  'GET accounts/v1_5/bf/TrackerChangeRate.aspx': (context) => {
    const vehicle = context.vehicle();
    const rate = findRate(context);
    Object.assign(vehicle, { rate: rate.id, services: servicesOf(rate) });
    return {};
  },

  'GET accounts/v1_5/bf/ServiceTurn.aspx': (context) => {
    const { services } = context.vehicle();
    const codeName = context.text('serviceid');
    const status = context.flag('enabled') ? ENABLED : DISABLED;
    if (!Object.hasOwn(services, codeName)) reject('no serviceid of this tariff');
    if (SERVICES[codeName]?.type !== 'pluggable') {
      throw new Refusal(NOT_PLUGGABLE, 'This service belongs to the tariff.');
    }
    services[codeName] = status;
    return {};
  },
};

/** The tariff that the field "rateid" names. */
export const findRate = (context: Context): Rate =>
  lookUp(context.world.rates, context.text('rateid')) ?? reject('an unknown rateid');

interface RateOwner {
  rate: string;
  services: Services;
  blocked?: number;
  blockedReason?: string;
}

/** The tariff of a user or a vehicle. Only the full form tells costs and counters. */
export function rateEntry(context: Context, owner: RateOwner, isFull = false): Data {
  const { id, name, cost } = context.world.rates[owner.rate];
  const services = Object.entries(owner.services).map(([codename, status]) => ({
    codename,
    // Whoever blocks a vehicle blocks all that is paid for it.
    status: String(owner.blocked ? 0 : status),
    limit: '0',
    ...(isFull && {
      cost: SERVICES[codename]?.cost,
      currencyname: 'EUR',
      costcor: 0,
      servicecounterlimit: 0,
      servicecounter: 0,
      counter: '',
      reason: owner.blockedReason,
    }),
  }));
  return {
    id,
    name,
    status: '1',
    nextperiodstart: nextMonth(context.now),
    ...(isFull && { cost, currencyname: 'EUR', reason: '' }),
    service: services,
  };
}

/** The first day of the next month, as the service writes dates: 01.02.2025. */
export function nextMonth(now: number): string {
  const today = new Date(now);
  const day = new Date(Date.UTC(today.getUTCFullYear(), today.getUTCMonth() + 1, 1));
  return day.toISOString().slice(0, 10).split('-').reverse().join('.');
}
