import { latestFix } from './driving';
import { EventType, note } from './events';
import type { Vehicle, World } from './World';

declare module './World' {
  interface Vehicle {
    /** What the owner's commands switch; a member that is not set is off. */
    engineBlocked?: boolean;
    doorsLocked?: boolean;
    sirenOn?: boolean;
    armed?: boolean;
    serviceMode?: boolean;
    privacyMode?: boolean;
  }
}

/** A command that owners can send to their vehicles. */
interface OwnerCommand {
  id: string;
  codeName: string;
  name: string;
  description: string;
  /** What the vehicle's events tell when it was carried out. */
  outcome: string;
  switches?: Partial<Vehicle>;
}

/** Whoever parks his vehicle locks it. */
export function begin({ vehicles }: World): void {
  for (const vehicle of Object.values(vehicles)) vehicle.doorsLocked = 'parked' in vehicle.motion;
}

/** A unit that is not activated knows no other command. */
export const commandsOf = ({ isActivated }: Vehicle): OwnerCommand[] =>
  isActivated ? COMMANDS : [ACTIVATION];

/** The vehicle does what it is told at once. Now is in seconds. */
export function carryOut({ codeName, outcome, switches }: OwnerCommand, vehicle: Vehicle, now: number): void {
  Object.assign(vehicle, switches);
  const place = latestFix(vehicle.motion, now);
  note(vehicle, { time: now, type: EventType.COMMAND, codeName, name: outcome, place });
}

export const ACTIVATION: OwnerCommand = {
  id: '1163',
  codeName: 'UnitActivation',
  name: 'Unit Activation',
  description: 'The unit in the vehicle begins its work.',
  outcome: 'Unit activated',
  switches: { isActivated: true },
};

const COMMANDS: OwnerCommand[] = [
  {
    id: '1101',
    codeName: 'PositionRequest',
    name: 'Position request',
    description: 'The vehicle tells at once where it is.',
    outcome: 'Position requested',
  },
  {
    id: '1102',
    codeName: 'EngineBlockRequest',
    name: 'Block the engine',
    description: 'Nobody can start the engine until you unblock it. An engine that runs is not stopped.',
    outcome: 'Engine blocked',
    switches: { engineBlocked: true },
  },
  {
    id: '1103',
    codeName: 'EngineUnblockRequest',
    name: 'Unblock the engine',
    description: 'The engine can be started again.',
    outcome: 'Engine unblocked',
    switches: { engineBlocked: false },
  },
  {
    id: '1104',
    codeName: 'CentralLockClose',
    name: 'Lock the doors',
    description: 'All doors and the boot are locked.',
    outcome: 'Doors locked',
    switches: { doorsLocked: true },
  },
  {
    id: '1105',
    codeName: 'CentralLockOpen',
    name: 'Unlock the doors',
    description: 'All doors and the boot are unlocked.',
    outcome: 'Doors unlocked',
    switches: { doorsLocked: false },
  },
  {
    id: '1106',
    codeName: 'SirenOnRequest',
    name: 'Siren on',
    description: 'The siren sounds until you switch it off. It helps to find the vehicle.',
    outcome: 'Siren switched on',
    switches: { sirenOn: true },
  },
  {
    id: '1107',
    codeName: 'SirenOffRequest',
    name: 'Siren off',
    description: 'The siren is silent again.',
    outcome: 'Siren switched off',
    switches: { sirenOn: false },
  },
  {
    id: '1108',
    codeName: 'ArmRequest',
    name: 'Arm the alarm',
    description: 'The alarm sounds when somebody opens or moves the vehicle.',
    outcome: 'Alarm armed',
    switches: { armed: true },
  },
  {
    id: '1109',
    codeName: 'DisarmRequest',
    name: 'Disarm the alarm',
    description: 'The vehicle can be opened and moved without an alarm.',
    outcome: 'Alarm disarmed',
    switches: { armed: false },
  },
  {
    id: '1110',
    codeName: 'ServiceModeOn',
    name: 'Service mode on',
    description: 'For the garage: the vehicle raises no alarms while it is repaired.',
    outcome: 'Service mode began',
    switches: { serviceMode: true },
  },
  {
    id: '1111',
    codeName: 'ServiceModeOff',
    name: 'Service mode off',
    description: 'The vehicle raises alarms again.',
    outcome: 'Service mode ended',
    switches: { serviceMode: false },
  },
  {
    id: '1112',
    codeName: 'PrivacyModeOn',
    name: 'Privacy mode on',
    description: 'What happens to the vehicle is noted without its place.',
    outcome: 'Privacy mode began',
    switches: { privacyMode: true },
  },
  {
    id: '1113',
    codeName: 'PrivacyModeOff',
    name: 'Privacy mode off',
    description: 'What happens to the vehicle is noted with its place again.',
    outcome: 'Privacy mode ended',
    switches: { privacyMode: false },
  },
];
