import { beforeAll, expect, test } from 'vitest';
import { appDomain } from '#core/system/appDomain';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import { settings } from '#platform/settings';
import {
  open,
  rest,
  selectTracker,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';
import type { TripScoringDetails } from '#products/corvane/ui/scoring/TripScoringDetails';

let running: Awaited<ReturnType<typeof startApplication>>;

beforeAll(async () => {
  running = await startApplication({
    mainMenuPage: 'Page',
    mapPage: 'Map',
    tripScoringDetailsPage: 'TripScoringDetails',
  });
  settings.mapProvider = document.location.host;
  await signIn('anna.berg');
  selectTracker(0);
});

const getPage = () => running.container.getActivePage()!;
const showStreet = (isVisible: boolean) =>
  getPage().findJQ('#map').iui<GoogleMapControl>()!.setStreetViewVisible(isVisible);
const readButtons = () =>
  ['watchTrackerButton', 'trafficButton', 'showEventsButton', 'streetViewCloseButton'].filter((id) =>
    getPage().findJQ(`#${id}`)[0]?.checkVisibility({ visibilityProperty: true }),
  );

test("a provider's pictures from the street cover the buttons of the map until they are closed or the page is left", async () => {
  await open('mapPage');
  const buttons = ['watchTrackerButton', 'trafficButton'];
  await expect.poll(readButtons).toEqual(buttons);
  showStreet(true);
  await expect.poll(readButtons).toEqual(['streetViewCloseButton']);
  showStreet(false);
  await expect.poll(readButtons).toEqual(buttons);

  showStreet(true);
  await open('mainMenuPage');
  await open('mapPage');
  await rest();
  expect(readButtons()).toEqual(buttons);
});

test('they cover those of a trip as well', async () => {
  const score = appDomain.app.getTripScoreManager().getOrCreateScore();
  await score.loadDetails(50);
  const page = running.container.getPage<TripScoringDetails>('tripScoringDetailsPage')!;
  const trips = score.getDetails().toArray();
  page.setScoringDetails(trips.find((trip) => trip.getTripEvents().getLength())!);
  await open('tripScoringDetailsPage');
  await expect.poll(readButtons).toEqual(['trafficButton', 'showEventsButton']);
  showStreet(true);
  await expect.poll(readButtons).toEqual(['streetViewCloseButton']);
});
