import $ from 'jquery';
import { expect, test } from 'vitest';
import { Log } from '#core/debug/Log';
import { startApplication } from '#products/corvane/application/running.fixture';

test('the page shows what was logged before it was opened, the newest first', async () => {
  await startApplication({ logPage: 'Log' });
  Log.info('Started', 'Engine');
  Log.warn('Hot');
  const lines = $('#logPage #name')
    .get()
    .map((element) => element.textContent);
  expect(lines.slice(0, 2)).toEqual(['Hot', 'Engine: Started']);
});
