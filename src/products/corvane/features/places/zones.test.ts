import { beforeEach, expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { GeoPoint } from '#core/math/GeoPoint';
import { canAddPoi } from '#core/ui/map/addPoi';
import type { IZoneManager } from '#core/zones/IZoneManager';
import { ZoneColorGenerator } from '#core/zones/ZoneColorGenerator';
import { ZoneManager } from '#core/zones/ZoneManager';
import { ZoneTypes } from '#core/zones/ZoneTypes';
import { signIn, startApplication } from '#products/corvane/application/running.fixture';

const STORED = ['Harbour', 'Home', 'Old town', 'School'];
const TRIANGLE = [new GeoPoint(9.9, 53.5), new GeoPoint(9.95, 53.5), new GeoPoint(9.9, 53.6)];

const { app, service } = await startApplication({}, ['places']);
let manager: IZoneManager;

const readNames = () =>
  manager
    .getCollection()
    .toArray()
    .map((zone) => zone.getName());

beforeEach(async () => {
  app.changeUser();
  await signIn('anna.berg');
  manager = app.getZoneManager!();
  await manager.checkLoaded();
});

test('a zone is drawn, saved, changed and deleted, and the server keeps up', async () => {
  expect(readNames()).toEqual(STORED);
  const zones = manager.getCollection();
  const zone = manager.createZone({ type: ZoneTypes.POLYGON, color: '#0000ff' }, true)!;
  await manager.addZone(zone);
  expect([zone.getId(), zone.isTemporary(), zones.getItem('-2') === zone]).toEqual(['-2', true, true]);
  // What is being drawn survives a reload.
  await manager.load();
  expect(readNames()).toEqual([...STORED, zone.getName()]);

  const editor = zone.createEditor();
  editor.setPoints(TRIANGLE);
  editor.setName('Meadow');
  await editor.commit();
  const id = zone.getId();
  expect([zone.isTemporary(), zones.getItem(id) === zone, zones.getLength()]).toEqual([false, true, 5]);
  expect(zone.getPos()!.lat).toBeCloseTo(53.5333, 4);

  const other = new ZoneManager();
  other.setParams({ user: app.getUser() });
  await other.checkLoaded();
  const copy = other.getCollection().getItem(id)!;
  expect([copy.getName(), copy.getColor(), copy.getPoints()]).toEqual(['Meadow', '#0000ff', TRIANGLE]);
  await other.deleteZone(copy);
  await manager.load();
  expect(readNames()).toEqual(STORED);
});

test('whoever moves a zone moves its corners, and a dropped edit never comes back', () => {
  const [zone] = manager.getCollection().toArray();
  const [before] = zone!.getPoints().map((point) => point.clone());
  const editor = zone!.createEditor();
  const { lng, lat } = editor.getPos()!;
  editor.setPos(new GeoPoint(lng! + 1, lat! - 1));
  expect(editor.getPoints()[0]!.lng).toBeCloseTo(before!.lng! + 1);
  expect(editor.getPoints()[0]!.lat).toBeCloseTo(before!.lat! - 1);
  editor.setName('Elsewhere');
  editor.cancel();
  expect(zone!.getPoints()[0]).toEqual(before);
  expect(zone!.createEditor().getName()).toBe('Harbour');
});

test('new zones take the colours in turn, and names that are free', () => {
  const make = () => manager.createZone({ type: ZoneTypes.POLYGON }, true)!;
  const made = ZoneColorGenerator.ZONE_COLORS.map(make);
  expect(new Set(made.map((zone) => zone.getColor())).size).toBe(made.length);
  expect(new Set(made.map((zone) => zone.getName())).size).toBe(made.length);
  expect(manager.createZone({ type: ZoneTypes.ELLIPSE })).toBeNull();
});

test('zones come as soon as the tariff holds them', async () => {
  const { services } = (await commands.readWorld(service)).accounts['anna.berg'];
  const offer = (GeozoneQuantity: number) =>
    commands.changeWorld(service, { accounts: { 'anna.berg': { services: { GeozoneQuantity } } } });
  await offer(0);
  app.changeUser();
  await signIn('anna.berg');
  manager = app.getZoneManager!();
  await manager.checkLoaded();
  expect([readNames(), canAddPoi()]).toEqual([[], false]);
  await offer(services.GeozoneQuantity!);
  await app.getUser().load();
  await expect.poll(readNames).toEqual(STORED);
  expect(canAddPoi()).toBe(true);
});

test('an answer that was asked for before a deletion does not bring the zone back', async () => {
  const [zone] = manager.getCollection().toArray();
  await commands.breakNext(service, 'gz_geozone_get', 'late');
  const loading = manager.load();
  await manager.deleteZone(zone!);
  await commands.repair(service);
  await loading;
  expect(readNames()).toEqual(STORED.slice(1));
});
