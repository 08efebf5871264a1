import { expect, test } from 'vitest';
import { startJourney } from './startJourney';

/** Seconds in which the simulated car has braked hard three times, and gone on a while. */
const DRIVE = 60;

test('the phone measures a trip, and its events go to the service', async () => {
  const { phone, service } = await startJourney();
  const read = (id: string) => phone.page.locator(`[id="${id}"]`).filter({ visible: true }).innerText();
  await phone.open();
  await phone.signIn('anna.berg');
  await phone.tap('Silver estate');

  // What draws the chart comes with the page.
  await phone.page.route(/EventChart/, (route) => route.abort());
  await phone.tap('Phone: driving style');
  await phone.sees('Connection error. Check the network settings.');
  await phone.page.unroute(/EventChart/);
  await phone.tap('Try again');
  await phone.sees('ACC EVENTS');

  await phone.tap('Event settings');
  await phone.type('X+', '0,2');
  await phone.tap('Back');
  await phone.sees('DRIVING STYLE');
  await phone.tap('Start trip');
  await phone.sees('Stop trip');
  await phone.wait(DRIVE);
  expect(await read('tripTimeLabel')).toMatch(/^00:01:0\d$/);

  // It goes on wherever its user looks.
  await phone.tap('Back');
  await phone.tap('This phone');
  await phone.sees('READY');
  await phone.wait(5);
  const sent = () => service.requests.filter(({ path }) => path === 'pod/vusk_pod/').map(({ body }) => body);
  await expect
    .poll(async () => {
      await phone.wait(5);
      return sent().length;
    })
    .toBeGreaterThan(0);
  expect(JSON.parse(sent()[0].split('\r\n')[0])).toMatchObject({
    raw_event: 81,
    dbi_threshold_info: { cause: expect.any(Array) },
  });

  await phone.tap('Back');
  await phone.tap('Phone: driving style');
  await phone.tap('Stop trip');
  await phone.sees('Start trip');
});
