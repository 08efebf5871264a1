import { expect, test, vi } from 'vitest';
import { Log } from '#core/debug/Log';
import { settings } from '#platform/settings';
import { loadFeatures } from './loadFeatures';

test('a feature that is misspelt, or lacks its servers, is named and left out', async () => {
  const error = vi.spyOn(Log, 'error').mockReturnValue();
  Object.assign(settings, { features: ['place', 'r7', 'selfTracking'], podPackets: 'https://pod.example/' });
  await loadFeatures();
  expect(error.mock.calls.map(([message]) => message)).toEqual([
    'The settings name a feature that is not there: place',
    'The feature r7 needs podServer in the settings',
    'The feature selfTracking needs podServer in the settings',
  ]);
});
