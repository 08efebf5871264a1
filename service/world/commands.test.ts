/*
 * Runs a real service and sends commands to one vehicle over HTTP, then checks the vehicle's state
 * and the events told. The test holds the clock itself, which moves only when a command is sent.
 * The steps build on each other, so their order matters.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { APP_KEY } from '../Context';
import { type Service, startService } from '../Service';
import { DEMO_PASSWORD } from './accounts';

let service: Service;
let now = Date.UTC(2027, 0, 15, 12);

// The service gets a function, not a number, so that it sees each later change of `now`.
beforeAll(async () => {
  service = await startService({ now: () => now });
});
afterAll(() => service.stop());

const ask = async (page: string, fields: Record<string, string | number>) => {
  const query = new URLSearchParams({ o: 'json', ...fields } as Record<string, string>);
  return (await fetch(`${service.url}accounts/north/v1_5/${page}.aspx?${query}`)).json();
};

test('a command does what it says, and an event tells it', async () => {
  const { sessionid } = await ask('sf/Login', {
    applicationkey: APP_KEY,
    version: '2.8.6',
    login: 'ida.falk',
    password: DEMO_PASSWORD,
  });
  const imei = service.world.accounts['ida.falk']!.vehicles[1]!;
  // The service's own record, so a command's effect shows here without another request.
  const vehicle = service.world.vehicles[imei]!;
  // Finds the command's id by its name, then moves the clock on, so that each command has a second
  // of its own.
  const send = async (name: string) => {
    const { commands } = await ask('af/CommandsGet', { sessionid, imei });
    const { id } = commands.command.find((command: { name: string }) => command.name === name);
    now += 1000;
    await ask('af/CommandSend', { sessionid, imei, command: id });
  };
  const isInstalled = async () =>
    (await ask('sf/ContractStatusCheck', { sessionid, imei })).contract.installationstatus;

  expect(await isInstalled()).toBe('false');
  await send('Unit Activation');
  expect(await isInstalled()).toBe('true');
  await send('Block the engine');
  expect(vehicle.engineBlocked).toBe(true);
  await send('Unblock the engine');
  expect(vehicle.engineBlocked).toBe(false);

  await send('Privacy mode on');
  await send('Privacy mode off');

  // Five commands took a second each. The last two seconds, both ends included, hold the third to
  // the fifth, so activation and blocking are left out.
  const seconds = now / 1000;
  const { events } = await ask('af/EventsGet', {
    sessionid,
    imei,
    datestart: seconds - 2,
    dateend: seconds,
  });
  // Only whether an event has a position matters, not which id it bears.
  const told = events.event.map(({ name, positionid }: Record<string, unknown>) => [
    name,
    Boolean(positionid),
  ]);
  expect(told).toEqual([
    ['Engine unblocked', true],
    ['Privacy mode began', false],
    ['Privacy mode ended', true],
  ]);
});
