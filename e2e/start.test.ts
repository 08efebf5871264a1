import { test } from 'vitest';
import { startJourney } from './startJourney';

test('without its settings the application says what is missing', async () => {
  const { phone, service } = await startJourney();
  service.faults.next('settings.json', { status: 404 });
  await phone.open();
  await phone.answer("The settings of this application can't be read. (settings.json: 404)", 'Try again');
  await phone.sees('Login:');
});
