import $ from 'jquery';
import { expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { Log } from '#core/debug/Log';
import { startApplication } from '#products/corvane/application/running.fixture';

test('the page shows what was logged before it was opened, the newest first', async () => {
  const { service } = await startApplication({ logPage: 'Log' });
  Log.info('Started', 'Engine');
  Log.warn('Hot');
  const lines = $('#logPage #name')
    .get()
    .map((element) => element.textContent);
  expect(lines.slice(0, 2)).toEqual(['Hot', 'Engine: Started']);
  await commands.stopService(service);
});
