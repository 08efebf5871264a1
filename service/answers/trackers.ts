import { createHash } from 'node:crypto';
import type { Context, Pages } from '../Context';
import { Refusal, reject } from '../Refusal';
import { makeVehicle } from '../world/accounts';
import { servicesOf } from '../world/rates';
import { type Account, lookUp } from '../world/World';
import { findRate } from './rates';

const BLOCKED_BY_USER = 1;
const IN_USE = 100501;
const WRONG_CHECK_SUM = 100502;

/** Where a new unit is until it tells its position: at the dealer's. */
const DEALER = { lat: 53.5489, lng: 9.9872 };

export const pages: Pages = {
  /** What is added has to be activated before its customer can use it. */
  'POST accounts/v1_5/sf/TrackerAdd.aspx': (context) => {
    const { vehicles } = context.world;
    const account = context.has('CheckSum') ? customer(context) : context.account();
    const imei = context.text('imei');
    if (!/^\d{15}$/.test(imei)) reject('imei is none');
    if (lookUp(vehicles, imei)) throw new Refusal(IN_USE, 'This tracker is in use.');

    vehicles[imei] = makeVehicle(Object.keys(vehicles).length, {
      imei,
      name: context.text('name'),
      comment: context.text('comment'),
      icon: context.wholeNumber('iconid'),
      sim: context.has('uid') ? context.text('uid') : '',
      isActivated: false,
      policyAccepted: false,
      motion: { ...DEALER, since: context.seconds },
      ...(context.text('rateid') && { rate: findRate(context).id }),
    });
    account.vehicles.push(imei);
    return {};
  },

  'GET accounts/v1_5/sf/TrackerActivation.aspx': (context) => {
    const vehicle = context.vehicle();
    if (context.wholeNumber('trackerProfileid') !== vehicle.profileId) reject('not the trackerProfileid');
    if (context.text('blockserialnumber') !== vehicle.imei) reject('not the blockserialnumber');
    const rate = findRate(context);
    Object.assign(vehicle, { isActivated: true, rate: rate.id, services: servicesOf(rate) });
    return {};
  },

  'GET accounts/v1_5/sf/ContractStatusCheck.aspx': (context) => {
    const { isActivated } = context.vehicle();
    const statusname = isActivated ? 'Installed' : 'Not installed';
    return { contract: { installationstatus: isActivated ? 'true' : 'false', statusname } };
  },

  'GET accounts/v1_5/sf/TrackerSimCardAssign.aspx': (context) => {
    context.vehicle().sim = context.text('uid') || reject('an empty uid');
    return {};
  },

  'GET accounts/v1_5/sf/TrackerUpdate.aspx': (context) => {
    const vehicle = context.vehicle();
    const icon = context.wholeNumber('iconid');
    Object.assign(vehicle, { icon, name: context.text('name'), comment: context.text('comment') });
    return {};
  },

  'GET accounts/v1_5/bf/TrackerBlock.aspx': (context) => {
    const vehicle = context.vehicle();
    if (context.flag('isblockedbyuser')) vehicle.blocked |= BLOCKED_BY_USER;
    else vehicle.blocked &= ~BLOCKED_BY_USER;
    return {};
  },
};

/** The account that an operator names, if he shows that he knows the operators' key. */
function customer(context: Context): Account {
  const { accounts, operatorKey } = context.world;
  const fields = ['imei', 'rateid', 'userid'].map((name) => context.text(name));
  const checkSum = createHash('md5')
    .update([operatorKey, ...fields].join(';'))
    .digest('hex');
  if (context.text('CheckSum') !== checkSum) throw new Refusal(WRONG_CHECK_SUM, 'Wrong check sum.');
  const id = context.wholeNumber('userid');
  return Object.values(accounts).find((account) => account.id === id) ?? reject('an unknown userid');
}
