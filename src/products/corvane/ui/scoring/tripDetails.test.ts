import $ from 'jquery';
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { commands, page as screen } from 'vitest/browser';
import { rejected, resolved } from '#core/base/Deferred';
import type { ScoreDetailsCrm } from '#core/scoring/crm/ScoreDetailsCrm';
import { appDomain } from '#core/system/appDomain';
import { UIFactory } from '#core/ui/common/UIFactory';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import type { TripEventListControl } from '#core/ui/trip_events/TripEventListControl';
import {
  isOpen,
  selectTracker,
  settle,
  signIn,
  startApplication,
} from '#products/corvane/application/running.fixture';
import type { TripScoringDetails } from './TripScoringDetails';

const REPORT = 'TripReport.aspx';

let running: Awaited<ReturnType<typeof startApplication>>;
let page: TripScoringDetails;
let trips: readonly ScoreDetailsCrm[];
const alert = vi.fn();

beforeAll(async () => {
  running = await startApplication({
    tripScoringPage: 'Page',
    tripScoringDetailsPage: 'TripScoringDetails',
    tripDetailsEditorPage: 'Page',
  });
  Object.assign(running.uiManager, { alert });
  await signIn('anna.berg');
  page = running.container.getPage<TripScoringDetails>('tripScoringDetailsPage')!;
});
beforeEach(async () => {
  await commands.repair(running.service);
  alert.mockClear();
  await goTo('tripScoringPage');
  const { app } = appDomain;
  const [car, van] = app.getTrackerManager().getTrackers().toArray();
  // The trips are new ones, and none of them is loaded.
  app.setTracker(car);
  app.setTracker(van);
  const score = app.getTripScoreManager().getOrCreateScore();
  await score.loadDetails(50);
  const count = (trip: ScoreDetailsCrm) => trip.getTripEvents().getLength();
  trips = [...score.getDetails().toArray()].sort((a, b) => count(b) - count(a));
});

const goTo = async (pageId: string) => {
  await settle();
  running.container.setActivePageId(pageId);
  await isOpen(pageId);
};

/** As the list of trips does it. */
const open = (trip: ScoreDetailsCrm) => {
  page.setScoringDetails(trip);
  return goTo('tripScoringDetailsPage');
};

const getMap = () => page.ui('tripScoringDetails')!.ui<GoogleMapControl>('map')!;
const getShownRoute = () => getMap().getRouteView()?.getRoute();
const read = (id: string) => page.jq(id).filter(':visible').text();
const getMarks = () => page.findJQ('.halvern-TripEvent-Mark:visible').get();
const readBoxes = () =>
  page
    .findJQ('.halvern-TripEventViewControl:visible')
    .get()
    .map((box) => $(box).find('#nameValue').text());

test('a map that can not be had is offered again', async () => {
  vi.spyOn(getMap(), 'load').mockReturnValueOnce(rejected());
  await open(trips[0]);
  await expect.poll(() => read('retryButton')).toBe('Try again');
  page.jq('retryButton')[0].click();
  await expect.poll(getShownRoute).toBe(trips[0].getRoute());
  await expect.poll(() => page.jq('notice').is(':visible')).toBe(false);
});

test('the map shows the whole of what is told of an event on a phone that was turned, too', async () => {
  await open(trips[0]);
  await expect.poll(getMarks).not.toEqual([]);
  await settle();
  const findTop = (element: Element) => element.getBoundingClientRect().top;
  const [highest] = getMarks().sort((a, b) => findTop(a) - findTop(b));
  highest.click();
  await expect.poll(readBoxes).toHaveLength(1);
  onTestFinished(() => screen.viewport(390, 844));
  await screen.viewport(568, 320);
  await expect.poll(() => getMap().getMap()!.getSize().y).toBeLessThan(320);
  const [box] = page.findJQ('.halvern-TripEventViewControl:visible');
  await expect.poll(() => findTop(box) - findTop(getMap().get$Dom()[0])).toBeGreaterThan(0);
});

test('a trip opens with its figures, its way and its events, and keeps its map while it is named', async () => {
  const [trip] = trips;
  await open(trip);
  await expect.poll(getShownRoute).toBe(trip.getRoute());
  expect(['totalScoreLabel', 'startAddress', 'endAddress', 'tripNameScoreLabelValue'].map(read)).toEqual([
    String(trip.getAdjScore()),
    trip.getStartFullAddress(),
    trip.getEndFullAddress(),
    '',
  ]);
  const { lat, lng } = trip.getStartPoint();
  await expect.poll(() => getMap().getMap()!.getBounds()?.contains({ lat: lat!, lng: lng! })).toBe(true);
  expect(getMarks().map((mark) => mark.ariaLabel)).toEqual(
    trip
      .getTripEvents()
      .toArray()
      .map((event) => event.getName()),
  );

  // The map shows the whole way a moment later.
  await settle();
  getMap().getCamera()!.setZoom(9);
  await goTo('tripDetailsEditorPage');
  trip.setComment('To the <b>lake</b>');
  trip.setTripType(1);
  await goTo('tripScoringDetailsPage');
  await expect.poll(() => read('tripNameScoreLabelValue')).toBe('To the <b>lake</b>');
  expect(read('tripBusinessTypeLabel')).toBe('Business trip');
  expect(getMap().getCamera()!.getZoom()).toBe(9);
});

test('a tap on an event tells what it was, in place of the one before; the list leads to each', async () => {
  const [trip] = trips;
  const events = trip.getTripEvents().toArray();
  await open(trip);
  await expect.poll(() => getMarks().length).toBe(events.length);
  for (const index of [0, 1]) {
    getMarks()[index].click();
    await expect.poll(readBoxes).toEqual([events[index].getName()]);
  }
  await expect.poll(() => read('addressLabel')).toMatch(/Hamburg/);
  page.jq('closeInfoButton').filter(':visible').trigger('click');
  await expect.poll(readBoxes).toEqual([]);
  expect(document.activeElement).toBe(getMarks()[1]);
  getMarks()[1].click();
  await expect.poll(readBoxes).toHaveLength(1);

  // Buttons rest for a moment after each tap.
  await settle();
  page.jq('showEventsButton')[0].click();
  const isListed = () => $('#tripEventListControlPopupAtMap').is(':visible');
  await expect.poll(isListed).toBe(true);
  const rows = $('#listEvents .halvern-ListRow').get();
  expect(rows.map((row) => $(row).find('#name').text())).toEqual(events.map((event) => event.getName()));
  rows[2].click();
  await expect.poll(isListed).toBe(false);
  const { lat, lng } = events[2].getGeoPos()!;
  expect(getMap().getCamera()!.getCenter()).toEqual({ lat, lng });
  expect(getMap().getCamera()!.getZoom()).toBe(18);
  expect(readBoxes()).toEqual([]);
});

test('the way of a trip that comes late is not drawn into another; the events are those of the new one', async () => {
  const [late, trip] = trips;
  await commands.breakNext(running.service, REPORT, 'late');
  await open(late);
  page.setScoringDetails(trip);
  await expect.poll(getShownRoute).toBe(trip.getRoute());
  await commands.repair(running.service);
  await late.getTripReport();
  await settle();
  expect(getShownRoute()).toBe(trip.getRoute());
  expect(getMarks()).toHaveLength(trip.getTripEvents().getLength());
  // The layer of all marks, and that of the events
  expect(getMap().getLayerManager().getCollection().getLength()).toBe(2);
});

test('a way that can not be had is told, and asked for again by the next visit', async () => {
  const [trip] = trips;
  await commands.breakEvery(running.service, REPORT, { status: 500 });
  await open(trip);
  await expect.poll(() => alert.mock.calls).toEqual([['Error while creating a route!', 'Error!']]);
  expect(getMarks()).toHaveLength(trip.getTripEvents().getLength());
  const { lat, lng } = trip.getEndPoint();
  await expect.poll(() => getMap().getMap()!.getBounds()?.contains({ lat: lat!, lng: lng! })).toBe(true);
  await commands.repair(running.service);
  await goTo('tripDetailsEditorPage');
  await goTo('tripScoringDetailsPage');
  await expect.poll(getShownRoute).toBe(trip.getRoute());
});

test('another vehicle takes the trip away', async () => {
  await open(trips[0]);
  selectTracker(0);
  await isOpen('tripScoringPage');
  running.container.setActivePageId('tripScoringDetailsPage');
  await settle();
  expect(running.container.getActivePageId()).toBe('tripScoringPage');
  expect([getShownRoute(), getMarks().length]).toEqual([undefined, 0]);
  expect(page.jq('addressContainer').text()).not.toContain('Hamburg');
});

test('where a template has a button for it, a trip can be hidden', async () => {
  const [trip] = trips;
  const { skins, app } = appDomain;
  const template = skins.tripScoringDetailsControl;
  skins.tripScoringDetailsControl = template.replace('<button', '<button id="deleteButton"></button><button');
  const $declaration = $<HTMLElement>('<div id="otherPage" data-class="TripScoringDetails">');
  $declaration.appendTo(running.container.get$Dom());
  const other = UIFactory.createControl($declaration, running.uiManager) as TripScoringDetails;
  skins.tripScoringDetailsControl = template;
  running.container.addPage(other);
  other.setScoringDetails(trip);
  await goTo('otherPage');
  Object.assign(running.uiManager, { confirm: () => resolved() });
  other.jq('deleteButton')[0].click();
  await isOpen('tripScoringPage');
  const known = app.getTripScoreManager().getOrCreateScore().getDetails();
  expect(known.getItem(trip.getId())).toBeUndefined();
});

test('whoever shows the list of events may order them otherwise', async () => {
  await open(trips[0]);
  const list = $('#tripEventListControl').iui<TripEventListControl>()!;
  const readNames = () =>
    $('#listEvents #name')
      .get()
      .map((name) => name.textContent);
  const names = readNames();
  list.setInitCollectionViewFunc((view) =>
    view.addSort((a, b) => b.getDataModel().getTime() - a.getDataModel().getTime()),
  );
  list.setLayer(list.getLayer());
  expect(names.length).toBeGreaterThan(1);
  expect(readNames()).toEqual(names.reverse());
});
