import $ from 'jquery';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { signIn, startApplication } from '#products/corvane/application/running.fixture';

let running: Awaited<ReturnType<typeof startApplication>>;

const enter = async (login: string) => {
  await signIn(login);
  running.app.setTracker(running.app.getTrackerManager().getTrackers().toArray()[0]);
};

beforeAll(async () => {
  running = await startApplication({ mainMenuPage: 'MainMenu', supportPage: 'Support' });
  await enter('anna.berg');
});
afterAll(() => commands.stopService(running.service));

const open = (pageId: string) => {
  running.container.setActivePageId(pageId);
  return expect.poll(() => running.container.getActivePageId()).toBe(pageId);
};

const getField = (id: string) => $<HTMLInputElement>(`#supportPage #${id}`);
const tap = (name: string) => screen.getByRole('button', { name, exact: true }).click();
const readDialog = () => $('dialog p').text();

test('the user writes with his contact data, and gets the number of his request', async () => {
  const { accounts, vehicles } = await commands.readWorld(running.service);
  const { id, smsPhone, vehicles: own } = accounts['anna.berg'];
  await open('supportPage');
  expect(getField('nameInput').val()).toBe('Anna  Berg');
  expect(getField('phoneInput').val()).toBe(smsPhone);
  getField('emailInput').val('anna@example.com');
  getField('msgInput').val('Where is it & why?');
  await commands.breakNext(running.service, 'SupportRequest.aspx', { status: 500 });
  await tap('Send');
  await expect.poll(readDialog).toBe('Error while processing!');
  await tap('OK!');
  await commands.breakNext(running.service, 'SupportRequest.aspx', 'late');
  await tap('Send');
  // Nobody sends it twice while he waits.
  await expect.poll(() => document.getElementById('sendButton')!.inert).toBe(true);
  await commands.repair(running.service);
  await expect.poll(readDialog).toMatch(/Number of your demand '\d+'/);
  await tap('OK!');
  expect((await commands.readWorld(running.service)).supportRequests).toEqual([
    {
      account: id,
      contract: vehicles[own[0]].profileId,
      email: 'anna@example.com',
      text: `UserName: Anna  Berg, Phone: ${smsPhone}, Message: Where is it & why?`,
    },
  ]);
  await open('mainMenuPage');
  await open('supportPage');
  expect(getField('emailInput').val()).toBe('anna.berg@example.com');
  expect(getField('msgInput').val()).toBe('Where is it & why?');

  running.app.changeUser();
  await enter('paul.lind');
  await open('mainMenuPage');
  await open('supportPage');
  expect([getField('nameInput').val(), getField('msgInput').val()]).toEqual(['Paul  Lind', '']);
});
