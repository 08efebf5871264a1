import $ from 'jquery';
import { expect, test } from 'vitest';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import { settings } from '#platform/settings';
import {
  open,
  rest,
  selectTracker,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';

test("a provider's pictures from the street cover the buttons of the map until they are closed or the page is left", async () => {
  const { container } = await startApplication({ mainMenuPage: 'Page', mapPage: 'Map' });
  settings.mapProvider = document.location.host;
  await signIn('anna.berg');
  selectTracker(0);
  container.setActivePageId('mapPage');
  const readButtons = () =>
    ['watchTrackerButton', 'trafficButton', 'streetViewCloseButton'].filter((id) =>
      $(`#${id}`)[0].checkVisibility({ visibilityProperty: true }),
    );
  await expect.poll(readButtons).toEqual(['watchTrackerButton', 'trafficButton']);
  $('#map').iui<GoogleMapControl>()!.setStreetViewVisible(true);
  await expect.poll(readButtons).toEqual(['streetViewCloseButton']);
  $('#map').iui<GoogleMapControl>()!.setStreetViewVisible(false);
  await expect.poll(readButtons).toEqual(['watchTrackerButton', 'trafficButton']);

  $('#map').iui<GoogleMapControl>()!.setStreetViewVisible(true);
  await open('mainMenuPage');
  await open('mapPage');
  await rest();
  expect(readButtons()).toEqual(['watchTrackerButton', 'trafficButton']);
});
