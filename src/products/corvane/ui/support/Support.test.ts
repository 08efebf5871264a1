import $ from 'jquery';
import { expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import {
  open,
  readDialog,
  selectTracker,
  signIn,
  startApplication,
  tap,
} from '#products/corvane/application/running.fixture';

const { app, service } = await startApplication({ mainMenuPage: 'MainMenu', supportPage: 'Support' });

const enter = async (login: string) => {
  await signIn(login);
  selectTracker(0);
};

const getField = (id: string) => $<HTMLInputElement>(`#supportPage #${id}`);

test('the user writes with his contact data, and gets the number of his request', async () => {
  await enter('anna.berg');
  const { accounts, vehicles } = await commands.readWorld(service);
  const { id, smsPhone, vehicles: own } = accounts['anna.berg'];
  await open('supportPage');
  expect(getField('nameInput').val()).toBe('Anna  Berg');
  expect(getField('phoneInput').val()).toBe(smsPhone);
  getField('emailInput').val('anna@example.com');
  getField('msgInput').val('Where is it & why?');
  await commands.breakNext(service, 'SupportRequest.aspx', { status: 500 });
  await tap('Send');
  await expect.poll(readDialog).toBe('Error while processing!');
  await tap('OK!');
  // The keyboard is still at the button.
  await expect.poll(() => document.activeElement?.id).toBe('sendButton');
  await commands.breakNext(service, 'SupportRequest.aspx', 'late');
  await tap('Send');
  // Nobody sends it twice while he waits.
  await expect.poll(() => document.getElementById('sendButton')!.inert).toBe(true);
  await commands.repair(service);
  await expect.poll(readDialog).toMatch(/Number of your demand '\d+'/);
  await tap('OK!');
  expect((await commands.readWorld(service)).supportRequests).toEqual([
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

  app.changeUser();
  await enter('paul.lind');
  await open('mainMenuPage');
  await open('supportPage');
  expect([getField('nameInput').val(), getField('msgInput').val()]).toEqual(['Paul  Lind', '']);
});
