import { beforeEach, expect, test } from 'vitest';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import { LeafletMap } from '#core/geo/maps/leaflet/LeafletMap';
import { TripEventLayer } from '#core/layers/trip_events/google/TripEventLayer';
import { urls } from '#core/net/urls';
import { Images } from '#core/resources/Images';
import { Strings } from '#core/resources/Strings';
import '#core/resources/defaultStrings';
import '#core/resources/imageTable';
import '#core/resources/localeTables';
import type { TripEventEntry } from '#core/scoring/BaseTripEvent';
import { TripEventCrm } from '#core/scoring/crm/TripEventCrm';
import { create } from '#core/system/create';
import '#core/ui/common/Button';
import '#core/ui/common/Container';
import '#core/ui/common/Label';
import { putApp } from '#core/user/putApp.fixture';
import { User } from '#core/user/User';
import './TripEventViewControl';
import './tripEvents.css';

import.meta.glob('./*.html', { eager: true });

const PLACE = { lat: 53.55, lon: 9.96 };

const NOON = 1_800_000_000;

let events: HashTableCollection<TripEventCrm>;
let layer: TripEventLayer;

function addEvent(entry: Partial<TripEventEntry>, shift = 0): TripEventCrm {
  const event = create(TripEventCrm);
  event.loadFromData({ trip_event: 'Speed', time: NOON, ...PLACE, ...entry });
  event.setTypeIcons(Images.get(`TripEvent${event.getTypeKey()}`, 'TripEventDefault'));
  event.setShift(shift);
  events.addItem(event.getId(), event);
  return event;
}

beforeEach(async () => {
  urls.OSTREL_GEOCODING_URL = '/no-geocoder?';
  putApp({ getUser: () => new User() });
  await Strings.setLocale('en_US');
  document.body.innerHTML = '<div style="width: 300px; height: 400px"></div>';
  const options = { center: { lat: PLACE.lat, lng: PLACE.lon }, zoom: 12, minZoom: 2, maxZoom: 20 };
  const map = new LeafletMap(document.body.firstElementChild as HTMLElement, options);
  events = new HashTableCollection();
  layer = create(TripEventLayer, { id: 'trip' });
  layer.setParams({ map, manager: { getTripEvents: () => events } });
});

const getViews = () => layer.getViews().toArray();

test('each event keeps its view as long as it is there; one is selected at a time', async () => {
  const [, second] = [1, 2, 3].map((time) => addEvent({ time }));
  await expect.poll(() => getViews().length).toBe(3);
  const [a, b, c] = getViews();
  const told: unknown[] = [];
  layer.onViews('selected', undefined, (_, selected) => void told.push(selected));
  a.setIsSelected(true);
  c.setIsSelected(true);
  a.setIsSelected(false);
  b.setIsSelected(true);
  await expect.poll(() => [a, b, c].map((view) => view.getIsSelected())).toEqual([false, false, true]);
  expect(told).toEqual([true, true, false, true, false]);
  events.removeItem(second.getId());
  await expect.poll(getViews).toEqual([a, c]);
  expect([a, b].map((view) => view.getIsRemoved())).toEqual([false, true]);
  layer.setManager();
  expect([getViews().length, document.querySelectorAll('.halvern-TripEventView').length]).toEqual([0, 0]);
});

test('events of one moment stand side by side; one without a place is not there', async () => {
  addEvent({ level: 1 });
  addEvent({ level: 2 }, 1);
  addEvent({ level: 3 }, 2);
  addEvent({ lat: 0, time: 1 });
  await expect.poll(() => getViews().length).toBe(4);
  const boxes = getViews().map((view) => view.get$Dom()[0].getBoundingClientRect());
  expect(boxes.map(({ x }) => x - boxes[0].x).slice(0, 3)).toEqual([0, 24, 48]);
  await expect
    .poll(() => getViews().map((view) => view.get$Dom().is(':visible')))
    .toEqual([true, true, true, false]);
});

test.each<[Partial<TripEventEntry>, string, string]>([
  [{ trip_event: 'Acceleration', level: 2, speed: 0 }, 'Medium acceleration', '0 km/h'],
  [{ trip_event: 'OverSpeed', level: 4, speed: 98 }, 'Critical speed', '98 km/h'],
  [{ trip_event: 'Side', level: 0 }, 'Minor lateral acceleration', 'No data'],
  [{ trip_event: 'Side', level: '0' }, 'Minor lateral acceleration', 'No data'],
  [{ trip_event: 'Idle', level: 1, speed: 0 }, 'Idle', ''],
  [{ trip_event: 'Mileage', speed: 30 }, 'Mileage', '30 km/h'],
])('%o is told as "%s", "%s"', async (entry, name, speed) => {
  addEvent(entry);
  await expect.poll(() => getViews().length).toBe(1);
  const [view] = getViews();
  view.setIsSelected(true);
  expect(['#nameValue', '#speedLabel'].map((id) => view.findJQ(id).text())).toEqual([name, speed]);
});
