import { HOUR } from '../seconds';
import type { Data } from '../xml';
import { type Journey, journeys, latestFix } from './driving';
import type { Vehicle } from './World';

declare module './World' {
  interface Vehicle {
    /** Kilometres on the clock that the unit has not counted itself. */
    odometerOffset?: number;
    /** Seconds that the engine ran before the unit counted them. */
    engineTimeOffset?: number;
    /** The unit blocks the engine by itself when the vehicle is parked. */
    blocksEngineItself?: boolean;
    /** In kilometres: from one service to the next, and how long before it the owner is told. */
    service?: { interval: number; notice: number };
    /** By e-mail, in metres. */
    mileageReminder?: Reminder & { address: string; message: string; subject: string };
    /** In seconds that the engine runs. */
    engineTimeReminder?: Reminder;
    /** The same from one service to the next, and how long before one its owner hears of it. */
    engineService?: { interval: number; notice: number };
  }
}

/** When an owner is reminded of the next service: first at the criterion, then once in each interval. */
interface Reminder {
  criterion: number;
  interval: number;
}

/** What a vehicle's unit has measured last. Times are in seconds. */
interface Measured {
  time: number;
  isRunning: boolean;
  /** When the engine was started or stopped last. */
  switched: number;
  speed: number;
  metres: number;
  engineTime: number;
}

interface Sensor {
  name: string;
  type: 'bool' | 'float' | 'int' | 'string';
  units?: string;
  group: 'AA_Dashboard' | 'AB_SystemStatus' | 'AC_Diagnostic';
  /** How clients are to show the value: a formula in their small language, and what they can do about it. */
  legend: Data;
  read(vehicle: Vehicle, measured: Measured): string | number | boolean;
  /** What goes with the sensor and its readings. */
  more?(vehicle: Vehicle): Data;
  /** Takes what the owner has changed in that; the function reads the element at a path. */
  edit?(vehicle: Vehicle, read: (path: string) => string): void;
  /** Changes as the engine does. */
  isSwitch?: true;
  /** Takes a value from the owner. */
  set?(vehicle: Vehicle, value: string, measured: Measured): void;
}

const DEFAULT_OFFSET = 61_250;
export const DEFAULT_SERVICE = { interval: 15_000, notice: 1000 };
const DEFAULT_MILEAGE_REMINDER = {
  criterion: 14_000_000,
  interval: 15_000_000,
  address: 'garage@example.com',
  message: '',
  subject: '',
};
const DEFAULT_ENGINE_SERVICE = { interval: 500 * HOUR, notice: 20 * HOUR };
const DEFAULT_ENGINE_TIME_REMINDER = { criterion: 240 * HOUR, interval: 250 * HOUR };

/** So many kilometres a tank lasts. */
const RANGE = 620;

export function measure({ motion }: Vehicle, now: number): Measured {
  const drives = journeys(motion, 0, now);
  const last = drives.at(-1);
  const { time = now, speed = 0 } = latestFix(motion, now) ?? {};
  const measured = { time, speed };
  if (!last) return { ...measured, isRunning: false, switched: time, metres: 0, engineTime: 0 };
  const driven = Math.min((now - last.start) / (last.end - last.start), 1);
  const sum = (of: (drive: Journey) => number) =>
    Math.round(drives.reduce((total, drive) => total + of(drive), (driven - 1) * of(last)));
  return {
    ...measured,
    isRunning: driven < 1,
    switched: driven < 1 ? last.start : last.end,
    metres: sum(({ metres }) => metres),
    engineTime: sum(({ start, end }) => end - start),
  };
}

/** In kilometres. */
export const odometerOf = (vehicle: Vehicle, now: number): number =>
  Math.round(measure(vehicle, now).metres / 1000 + (vehicle.odometerOffset ?? DEFAULT_OFFSET));

/** A legend whose formula works on the raw value {x}. */
const legend = (type: string, f: string, variables: Record<string, string> = {}, more: Data = {}): Data => ({
  visible: 'true',
  ...more,
  variables: {
    var: Object.entries({ x: '{this.raw_value}', ...variables }).map(([name, value]) => ({
      name,
      type: 'float',
      value,
    })),
  },
  function: { type, f },
});

const words = (whenTrue: string, whenFalse: string, more: Data = {}): Data => ({
  visible: 'true',
  ...more,
  variables: { var: { name: 'x', type: 'bool', value: '{this.raw_value}' } },
  function: { type: 'string', f: `return {x} ? "${whenTrue}" : "${whenFalse}";` },
});

const IS_EDITABLE = { editable: 'true' };
const SCALE = { m: '{this.data.multiplier}' };
const REMINDER = {
  ...SCALE,
  c: '{this.data.events.event.criterion}',
  i: '{this.data.events.event.reset_interval}',
};

const readReminder = (read: (path: string) => string): Reminder => ({
  criterion: Number(read('events/event/criterion')),
  interval: Number(read('events/event/reset_interval')),
});

/** From one service to the next, and how long before it the owner is told. */
const writeService = ({ interval, notice }: { interval: number; notice: number }): Data => ({
  event: [
    { type: 'update_on_odometer_exceed', reset_interval: interval },
    { type: 'on_diff_odometer_less', criterion: notice },
  ],
});

export const SENSORS: Sensor[] = [
  {
    name: 'EngineOn',
    type: 'bool',
    group: 'AC_Diagnostic',
    legend: { ...words('On', 'Off'), visible: 'false' },
    read: (_, { isRunning }) => isRunning,
    isSwitch: true,
  },
  {
    name: 'Ignition',
    type: 'bool',
    group: 'AA_Dashboard',
    legend: {
      visible: 'true',
      variables: { var: { name: 'engine', type: 'string', value: '{EngineOn}' } },
      function: { type: 'string', f: 'return {engine};' },
    },
    read: (_, { isRunning }) => isRunning,
    isSwitch: true,
  },
  {
    name: 'Vehicle speed',
    type: 'float',
    group: 'AA_Dashboard',
    legend: legend(
      'string',
      'if ({msystem} == "US") return round(kmToMile({x})) + " mph"; return {x} + " km/h";',
    ),
    read: (_, { speed }) => speed,
  },
  {
    name: 'Odometer',
    type: 'float',
    group: 'AA_Dashboard',
    legend: legend(
      'string',
      'if ({msystem} == "US") return round(kmToMile({x} / {m} + {s})) + " mi"; return round({x} / {m} + {s}) + " km";',
      { ...SCALE, s: '{this.data.summand}' },
      IS_EDITABLE,
    ),
    read: (_, { metres }) => metres,
    more: ({ odometerOffset = DEFAULT_OFFSET }) => ({ multiplier: 1000, summand: odometerOffset }),
    edit(vehicle, read) {
      vehicle.odometerOffset = Number(read('summand'));
    },
  },
  {
    name: 'Fuel level',
    type: 'float',
    group: 'AA_Dashboard',
    legend: legend('string', 'return round({x}) + " %";'),
    read: (_, { metres }) => 100 - 90 * ((metres / 1000 / RANGE) % 1),
  },
  {
    name: 'Lock',
    type: 'bool',
    group: 'AA_Dashboard',
    legend: words('Locked', 'Open', { command: ['CentralLockClose', 'CentralLockOpen'] }),
    read: ({ doorsLocked = false }) => doorsLocked,
  },
  {
    name: 'Siren',
    type: 'bool',
    group: 'AA_Dashboard',
    legend: words('On', 'Off', { command: ['SirenOnRequest', 'SirenOffRequest'] }),
    read: ({ sirenOn = false }) => sirenOn,
  },
  {
    name: 'OBUStatus',
    type: 'string',
    group: 'AB_SystemStatus',
    legend: legend(
      'stringId',
      'if ({x} == 0) return "PreactivationMode"; return {x} == 2 ? "ServiceMode" : "ActiveMode";',
      {},
      { command: ['ServiceModeOn', 'ServiceModeOff'] },
    ),
    read: ({ isActivated, serviceMode }) => (isActivated ? (serviceMode ? 2 : 1) : 0),
  },
  {
    name: 'PrivacyStatus',
    type: 'string',
    group: 'AB_SystemStatus',
    legend: legend(
      'stringId',
      'return {x} ? "FullPrivacy" : "NoPrivacy";',
      {},
      { command: ['PrivacyModeOn', 'PrivacyModeOff'] },
    ),
    read: ({ privacyMode }) => (privacyMode ? 2 : 0),
  },
  {
    name: 'ArmingStatus',
    type: 'bool',
    group: 'AB_SystemStatus',
    legend: words('On', 'Off', { command: ['ArmRequest', 'DisarmRequest'] }),
    read: ({ armed = false }) => armed,
  },
  {
    name: 'EngineStartBlock',
    type: 'bool',
    group: 'AB_SystemStatus',
    legend: words('On', 'Off', { command: ['EngineBlockRequest', 'EngineUnblockRequest'] }),
    read: ({ engineBlocked = false }) => engineBlocked,
  },
  {
    name: 'AutomaticLockEngine',
    type: 'bool',
    group: 'AB_SystemStatus',
    legend: words('On', 'Off', IS_EDITABLE),
    read: ({ blocksEngineItself = false }) => blocksEngineItself,
    set(vehicle, value) {
      vehicle.blocksEngineItself = value === 'true';
    },
  },
  {
    name: 'BatteryVoltage',
    type: 'float',
    group: 'AB_SystemStatus',
    legend: legend('string', 'return iround({x} / {m}) + " V";', SCALE),
    read: () => 4120,
    more: () => ({ multiplier: 1000 }),
  },
  {
    name: 'ExternalVoltage',
    type: 'float',
    group: 'AC_Diagnostic',
    legend: legend('string', 'return iround({x} / {m}) + " V";', SCALE),
    read: (_, { isRunning }) => (isRunning ? 13_900 : 12_600),
    more: () => ({ multiplier: 1000 }),
  },
  {
    name: 'AvgFuelConsumption',
    type: 'float',
    group: 'AC_Diagnostic',
    legend: legend(
      'string',
      'return {msystem} == "US" ? milesPerGallon({x}) + " mpg" : iround({x}) + " l/100 km";',
    ),
    read: () => 6.8,
  },
  {
    name: 'TimeOdometer',
    type: 'int',
    group: 'AC_Diagnostic',
    legend: legend('string', 'return round({x} / {m}) + " h";', SCALE, IS_EDITABLE),
    read: ({ engineTimeOffset = 0 }, { engineTime }) => engineTime + engineTimeOffset,
    more: () => ({ multiplier: HOUR }),
    set(vehicle, value, { engineTime }) {
      vehicle.engineTimeOffset = Number(value) - engineTime;
    },
  },
  {
    name: 'NextMaintenanceTime',
    type: 'int',
    group: 'AC_Diagnostic',
    legend: legend('string', 'return round({x} / {m}) + " h";', SCALE, IS_EDITABLE),
    read: ({ engineService: { interval } = DEFAULT_ENGINE_SERVICE }, { engineTime }) =>
      interval && interval - (engineTime % interval),
    more: ({ engineService = DEFAULT_ENGINE_SERVICE }) => ({
      multiplier: HOUR,
      events: writeService(engineService),
    }),
    edit(vehicle, read) {
      vehicle.engineService = {
        interval: Number(read('events/event/reset_interval')),
        notice: Number(read('events/event/criterion')),
      };
    },
  },
  {
    name: 'NextMaintenance',
    type: 'int',
    group: 'AC_Diagnostic',
    legend: { visible: 'true', ...IS_EDITABLE },
    read({ service: { interval } = DEFAULT_SERVICE }, { metres }) {
      return interval && 1000 * (interval - (Math.floor(metres / 1000) % interval));
    },
    more: ({ service = DEFAULT_SERVICE }) => ({ events: writeService(service) }),
  },
  {
    name: 'ServiceMaintenance',
    type: 'string',
    group: 'AC_Diagnostic',
    legend: legend(
      'string',
      'if ({msystem} == "US") return round(kmToMile({c} / {m})) + " mi," + round(kmToMile({i} / {m})) + " mi"; return {c} / {m} + " km," + {i} / {m} + " km";',
      REMINDER,
      IS_EDITABLE,
    ),
    read: (_, { metres }) => metres,
    more({ mileageReminder = DEFAULT_MILEAGE_REMINDER }) {
      const { criterion, interval, ...mail } = mileageReminder;
      const reactions = { reaction: { type: 'email_send', ...mail } };
      const event = { type: 'on_odometer_greater_than', criterion, reset_interval: interval, reactions };
      return { multiplier: 1000, events: { event } };
    },
    edit(vehicle, read) {
      const [address, message, subject] = ['address', 'message', 'subject'].map((name) =>
        read(`events/event/reactions/reaction/${name}`),
      ) as [string, string, string];
      vehicle.mileageReminder = { ...readReminder(read), address, message, subject };
    },
  },
  {
    name: 'ServiceMaintenanceTime',
    type: 'string',
    units: 'sec',
    group: 'AC_Diagnostic',
    legend: legend('string', 'return {c} / {m} + " h," + {i} / {m} + " h";', REMINDER, IS_EDITABLE),
    read: (_, { engineTime }) => engineTime,
    more: ({ engineTimeReminder: { criterion, interval } = DEFAULT_ENGINE_TIME_REMINDER }) => ({
      multiplier: HOUR,
      events: { event: { type: 'on_time_odometer_greater_than', criterion, reset_interval: interval } },
    }),
    edit(vehicle, read) {
      vehicle.engineTimeReminder = readReminder(read);
    },
  },
];
