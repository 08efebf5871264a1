/*
 * Lists the commands for administrators and takes one that is sent. Without an imei the same list
 * is repeated for each vehicle of the account. A sent command has its parameters checked and is
 * then noted as an event, at the place of the vehicle's latest fix.
 */
import type { Pages } from '../Context';
import { reject } from '../Refusal';
import { ADMIN_COMMANDS } from '../world/adminCommands';
import { latestFix } from '../world/driving';
import { EventType, note } from '../world/events';

/**
 * Used for parameters that bring no pattern of their own; an empty value fails it.
 */
const ANY = '^([a-zA-Z0-9]{1,32})$';

const LIST = { command: ADMIN_COMMANDS };

/** The commands of those who look after the units. */
export const pages: Pages = {
  'GET accounts/v1_5/af/adminCommands.aspx': (context) => {
    if (!context.has('imei')) {
      return { tracker: context.account().vehicles.map((imei) => ({ imei, commands: LIST })) };
    }
    context.vehicle();
    return { commands: LIST };
  },

  'GET accounts/v1_5/af/AdminCommandSend.aspx': (context) => {
    const vehicle = context.vehicle();
    const id = context.text('commandid');
    const command = ADMIN_COMMANDS.find((one) => one.id === id) ?? reject('an unknown commandid');
    for (const { name, codename, regexp = ANY } of command.parameters.parameter) {
      // The parameter with the codename "code" is not checked. A mismatch rejects the request
      // before anything is noted.
      if (codename !== 'code' && !new RegExp(regexp).test(context.text(name))) reject(`a wrong ${name}`);
    }
    note(vehicle, {
      time: context.seconds,
      type: EventType.COMMAND,
      codeName: command.codename,
      name: command.name,
      place: latestFix(vehicle.motion, context.seconds),
    });
    return {};
  },
};
