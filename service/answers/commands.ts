/*
 * Lists the commands of vehicles and carries one out. Both pages ask commandsOf, so an id is
 * accepted only if commandsOf yields it for that vehicle at the time of the request.
 */
import type { Pages } from '../Context';
import { Refusal, reject } from '../Refusal';
import { ACTIVATION, carryOut, commandsOf } from '../world/commands';

/** The commands that owners send to their vehicles. */
export const pages: Pages = {
  'GET accounts/v1_5/af/CommandsGet.aspx': (context) => {
    const list = (imei: string) => ({
      command: commandsOf(context.world.vehicles[imei]).map(({ id, codeName, name, description }) => ({
        id,
        name,
        codename: codeName,
        description,
        parameters: {},
      })),
    });
    if (context.has('imei')) return { commands: list(context.vehicle().imei) };
    return { tracker: context.account().vehicles.map((imei) => ({ imei, commands: list(imei) })) };
  },

  'GET accounts/v1_5/af/CommandSend.aspx': (context) => {
    const vehicle = context.vehicle();
    const id = context.text('command');
    // This comes before the search, so a repeated activation gets its own code 800155, whether or
    // not commandsOf still lists the command.
    if (id === ACTIVATION.id && vehicle.isActivated) throw new Refusal(800155, 'It is activated already');
    const command = commandsOf(vehicle).find((one) => one.id === id) ?? reject('not a command of this imei');
    carryOut(command, vehicle, context.seconds);
    return {};
  },
};
