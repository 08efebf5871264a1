import { beforeEach, expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { GeoPoint } from '#core/math/GeoPoint';
import type { IPoi } from '#core/pois/IPoi';
import type { IPoiManager } from '#core/pois/IPoiManager';
import { PoiManager } from '#core/pois/PoiManager';
import { signIn, startApplication } from '#products/corvane/application/running.fixture';

const STORED = ['Office', 'Ferry pier', 'Garage', 'Riding school'];

const { app, service } = await startApplication({}, ['places']);
let manager: IPoiManager;

const readNames = (pois = manager) =>
  pois
    .getCollection()
    .toArray()
    .map((poi) => poi.getName());

/** The places as another phone of the same user gets them. */
async function loadElsewhere(): Promise<PoiManager> {
  const other = new PoiManager();
  other.setParams({ user: app.getUser() });
  await other.checkLoaded();
  return other;
}

function addPlace(name: string): Promise<IPoi> {
  const editor = manager.createPoi().createEditor();
  editor.setPos(new GeoPoint(9.9, 53.5));
  editor.setName(name);
  return new Promise((resolve) => manager.addPoi(editor).done(resolve));
}

beforeEach(async () => {
  app.changeUser();
  await signIn('anna.berg');
  manager = app.getPoiManager!();
  await manager.checkLoaded();
});

test('a place is added, moved and deleted, and the server keeps up', async () => {
  expect(readNames()).toEqual(STORED);
  const poi = await addPlace('Allotment');
  expect(manager.getCollection().getItem(poi.getId())).toBe(poi);

  const other = await loadElsewhere();
  const copy = other.getCollection().getItem(poi.getId())!;
  expect([copy.getName(), copy.getPos()]).toEqual(['Allotment', new GeoPoint(9.9, 53.5)]);
  const editor = copy.createEditor();
  editor.setName('Beehives');
  editor.setPos(new GeoPoint(9.95, 53.55));
  await editor.commit();

  await manager.load();
  expect(manager.getCollection().getItem(poi.getId())).toBe(poi);
  expect([poi.getName(), poi.getPos()]).toEqual(['Beehives', new GeoPoint(9.95, 53.55)]);
  await manager.deletePoi(poi);
  expect([readNames(), readNames(await loadElsewhere())]).toEqual([STORED, STORED]);
});

test('a place that the server did not take is none, and its editor can try again', async () => {
  const editor = manager.createPoi().createEditor();
  editor.setPos(new GeoPoint(9.9, 53.5));
  await commands.breakNext(service, 'gz_poi_set', { status: 500 });
  expect(await new Promise((resolve) => manager.addPoi(editor).fail((_, kind) => resolve(kind)))).toBe(
    'httpError',
  );
  expect(readNames()).toEqual(STORED);
  await manager.addPoi(editor);
  expect(readNames()).toEqual([...STORED, editor.getName()]);
  await manager.deletePoi(editor.getPoi());
});

test('a place without a name or a position does not keep the others away', async () => {
  const poi = [
    { id: '1', point: { lat: '53.5', lng: '9.9' } },
    { id: '2', name: 'Nowhere' },
  ];
  await commands.breakNext(service, 'gz_poi_get', { body: JSON.stringify({ poi }) });
  await manager.load();
  expect(readNames()).toEqual(['', 'Nowhere']);
  await manager.load();
  expect(readNames()).toEqual(STORED);
});

test('an answer that was asked for before a place was added does not take it away', async () => {
  await commands.breakNext(service, 'gz_poi_get', 'late');
  const loading = manager.load();
  const poi = await addPlace('Allotment');
  await commands.repair(service);
  await loading;
  expect(readNames()).toEqual([...STORED, 'Allotment']);
  await manager.deletePoi(poi);
});
