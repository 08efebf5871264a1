import type { Context, Pages } from '../Context';
import { reject } from '../Refusal';
import type { Notice, Rule } from '../world/notifies';
import { asOneOrMany, type Data } from '../xml';

const RULES = 'POST data/v1_5/tavro_event';

const TYPES = [1, 2, 4, 5, 8];

export const pages: Pages = {
  [`${RULES}/events_get`]: (context) => {
    return { event: asOneOrMany(findOwn(context).map(writeRule)) };
  },

  [`${RULES}/event_create`]: (context) => {
    const type = Number(context.element('type'));
    if (!TYPES.includes(type)) reject('an unknown type');
    const id = ++context.world.lastRuleId;
    const condition = { type, side: Number(context.element('subtype')), value: context.element('value') };
    findOwn(context).push({ id, ...condition, ...readDelivery(context) });
    return { event: { id: String(id) } };
  },

  /** What a rule waits for stays as it was. */
  [`${RULES}/event_update`]: (context) => {
    Object.assign(findRule(context), readDelivery(context));
    return {};
  },

  [`${RULES}/event_delete`]: (context) => {
    const own = findOwn(context);
    own.splice(own.indexOf(findRule(context)), 1);
    return {};
  },
};

const findOwn = (context: Context): Rule[] => context.world.rules[context.account().accountId];

function findRule(context: Context): Rule {
  const id = Number(context.element('id'));
  return findOwn(context).find((rule) => rule.id === id) ?? reject('no rule of this account');
}

function readDelivery(context: Context): Omit<Rule, 'id' | 'type' | 'side' | 'value'> {
  const read = (path: string) => context.elements(`event_prop/${path}`)[0];
  const [start, finish, days] = [
    read('time_check/start_time'),
    read('time_check/finish_time'),
    read('day_check'),
  ];
  context.element('event_prop/time_offset');
  return {
    vehicles: context.vehicles('blk/uid').map(({ imei }) => imei),
    duration: Number(context.element('event_prop/duration')),
    hours: start && finish ? { start: Number(start), finish: Number(finish) } : undefined,
    days: days ? Number(days) : undefined,
    notice: readNotice((name) => context.element(`event_prop/notify/${name}`)),
  };
}

const readNotice = (read: (name: string) => string): Notice => ({
  email: read('email'),
  byEmail: read('email_enabled') === '1',
  sms: read('sms'),
  bySms: read('sms_enabled') === '1',
  byPush: read('push_enabled') === '1',
  toControlRoom: read('crm_enabled') === '1',
  message: read('message'),
});

function writeRule({ id, type, side, value, vehicles, duration, hours, days, notice }: Rule): Data {
  const flag = (isOn: boolean) => (isOn ? '1' : '0');
  return {
    id: String(id),
    type: String(type),
    subtype: String(side),
    value,
    event_prop: {
      duration: String(duration),
      time_check: hours && { start_time: String(hours.start), finish_time: String(hours.finish) },
      day_check: days && String(days),
      notify: {
        email: notice.email,
        email_enabled: flag(notice.byEmail),
        sms: notice.sms,
        sms_enabled: flag(notice.bySms),
        push_enabled: flag(notice.byPush),
        crm_enabled: flag(notice.toControlRoom),
        message: notice.message,
      },
    },
    tracker: asOneOrMany(vehicles.map((uid) => ({ uid }))),
  };
}
