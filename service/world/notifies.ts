import { HOUR } from '../seconds';
import { forAccounts, type World } from './World';
import { FIRST_ZONE_ID } from './zones';

declare module './World' {
  interface World {
    /** By the accounts' numbers, the oldest first. */
    rules: Record<number, Rule[]>;
    /** The id of the rule that was made last. */
    lastRuleId: number;
  }
}

/** When the service shall tell a customer of his vehicles, and how. */
export interface Rule {
  id: number;
  /** 1 speed, 2 zone, 4 stop, 5 place, 8 idling. */
  type: number;
  /** 0 above or coming, 1 below or leaving. */
  side: number;
  /** The speed in km/h, or the id of the zone or place. */
  value: string;
  vehicles: string[];
  /** For so many seconds it must last. */
  duration: number;
  /** Seconds after midnight; none for the whole day. */
  hours?: { start: number; finish: number };
  /** The sum of the days' flags: 1 for Monday, 2 for Tuesday and so on; none for all. */
  days?: number;
  notice: Notice;
}

export interface Notice {
  email: string;
  byEmail: boolean;
  sms: string;
  bySms: boolean;
  byPush: boolean;
  toControlRoom: boolean;
  message: string;
}

const WORKDAYS = 0x1f;

const PUSH: Notice = {
  email: '',
  byEmail: false,
  sms: '',
  bySms: false,
  byPush: true,
  toControlRoom: false,
  message: '',
};

export function begin(world: World): void {
  world.lastRuleId = 60;
  world.rules = forAccounts(world, () => []);
  const { accountId, vehicles, email } = world.accounts['anna.berg'];
  const [estate, van] = vehicles as [string, string, string];
  const add = (rule: Omit<Rule, 'id'>) => world.rules[accountId].push({ id: ++world.lastRuleId, ...rule });
  add({
    type: 1,
    side: 0,
    value: '130',
    vehicles: [van, estate],
    duration: 60,
    notice: { ...PUSH, message: 'Somebody is in a hurry' },
  });
  add({
    type: 2,
    side: 1,
    // "Home"
    value: String(FIRST_ZONE_ID + 1),
    vehicles: [estate],
    duration: 0,
    hours: { start: 8.5 * HOUR, finish: 18 * HOUR },
    days: WORKDAYS,
    notice: { ...PUSH, email, byEmail: true, message: 'The estate has left home' },
  });
}
