import { expect, test } from 'vitest';
import '#core/resources/imageTable';
import { Images } from '#core/resources/Images';
import type { TripEventEntry } from '#core/scoring/BaseTripEvent';
import type { TripEntry } from './readTrip';
import { ScoreDetailsCrm } from './ScoreDetailsCrm';
import { ScorePeriodReportCrm } from './ScorePeriodReportCrm';

const event = (trip_event: string, time: number, level?: number | string): TripEventEntry => ({
  trip_event,
  time,
  level,
  lon: 10,
  lat: 53,
});

function load(more: Partial<TripEntry> = {}, trip = new ScoreDetailsCrm()): ScoreDetailsCrm {
  trip.loadFromData({
    id: 1,
    trip_id: 2,
    time_start: 1_700_000_000,
    time_end: 1_700_000_600,
    position_start: { lon: 10, lat: 53 },
    position_end: { lon: 11, lat: 54 },
    ...more,
  });
  return trip;
}

test.each([
  [0, 1],
  ['0', 1],
  ['', 1],
  [1, 0],
  [undefined, 0],
])('the type %j of the service is %j here', (trip_type, type) => {
  expect(load({ trip_type }).getTripType()).toBe(type);
});

test('events are counted by kind, each with the highest level of its own kind', () => {
  const trip = load({
    trip_events: [
      event('Acceleration', 3, 4),
      event('OverSpeed', 1, 2),
      event('MaxSpeed', 2, 3),
      event('Mileage', 2),
    ],
  });
  expect([trip.getAccScoreCount(), trip.getAccScoreMaxLevel()]).toEqual([1, 4]);
  expect([trip.getSpeedScoreCount(), trip.getSpeedScoreMaxLevel()]).toEqual([2, 3]);
  expect([trip.getOverSpeedScoreCount(), trip.getOverSpeedLevel()]).toEqual([1, 2]);
  expect([trip.getMileageScoreCount(), trip.getMileageScoreMaxLevel()]).toEqual([1, 0]);
  expect([trip.getSideScoreCount(), trip.getSideScoreMaxLevel()]).toEqual([0, 0]);
});

test('events stand in the order of time, those of one moment side by side', () => {
  const trip = load({
    trip_events: [event('Side', 9, 1), event('Speed', 5, '0'), event('Acceleration', 9), event('Side', 9, 1)],
  });
  const events = trip.getTripEvents().toArray();
  expect(events.map((one) => [one.getId(), one.getShift()])).toEqual([
    ['Speed0_5', 0],
    ['Side1_9', 2],
    ['Acceleration_9', 1],
  ]);
  expect(events.slice(0, 2).map((one) => one.getTypeIcons())).toEqual(
    ['TripEventSpeed', 'TripEventSide1'].map((id) => Images.get(id)),
  );
});

test('an event without a name is none', () => {
  const nameless = { ...event('', 4, 2), trip_event: undefined };
  const trip = load({ trip_events: [event('Speed', 3), nameless, event('Speed', 5)] });
  expect([trip.getTripEvents().getLength(), trip.getSpeedScoreCount()]).toEqual([2, 2]);
});

test('places that the service writes as texts are places all the same', () => {
  const place = { lon: '10', lat: '53' };
  const reply = {
    position_start: place,
    position_end: place,
    trip_events: { ...event('Speed', 1), ...place },
  };
  const trip = load(JSON.parse(JSON.stringify(reply)));
  const [speeding] = trip.getTripEvents().toArray();
  const points = [trip.getStartPoint(), trip.getEndPoint(), speeding.getGeoPos()!];
  expect(points.map((point) => point.isValid())).toEqual([true, true, true]);
  expect(trip.findTripEvents(53, 10)).toEqual([speeding]);
});

test('a trip that is loaded again keeps an address that the service leaves out', () => {
  const trip = load({
    comment: 'Home',
    position_end: { lon: 11, lat: 54, address: { fulladdress: 'Kai 1' } },
  });
  load({}, trip);
  expect([trip.getEndFullAddress(), trip.getComment()]).toEqual(['Kai 1', undefined]);
});

test('a report compares the newest period with the one before', () => {
  const report = new ScorePeriodReportCrm();
  report.loadFromData({
    periods: [
      { id: 3, time_start: 30, score: 62.5, mileage: 45_678, trips: 12 },
      { id: 2, time_start: 20, score: 71, mileage: 5678 },
      { id: 1, time_start: 10, score: 58 },
    ],
  });
  expect([report.getCurScore(), report.getPrevScore()]).toEqual([62.5, 71]);
  expect([report.getCurMileage(), report.getPrevMileage(), report.getCurTrips()]).toEqual([45.7, 5.68, 12]);
  expect([report.getMinScore(), report.getMaxScore()]).toEqual([58, 71]);
});

test('without a period before there is nothing to compare with', () => {
  const report = new ScorePeriodReportCrm();
  report.loadFromData({ periods: { id: 3, time_start: 30, score: 0 } });
  const figures = [report.getCurScore(), report.getCurTrips(), report.getPrevScore(), report.getPrevTrips()];
  expect(figures).toEqual([0, 0, undefined, 0]);
  expect([report.getMinScore(), report.getMaxScore()]).toEqual([0, undefined]);
});
