import { beforeEach, expect, test, vi } from 'vitest';
import { type Outcome, resolved } from '#core/base/Deferred';
import { HashTableCollection } from '#core/collections/HashTableCollection';
import { Geographic, GeoObject } from '#core/geo/GeoObject';
import { LeafletMap } from '#core/geo/maps/leaflet/LeafletMap';
import { GeoPoint } from '#core/math/GeoPoint';
import '#core/resources/imageTable';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { create } from '#core/system/create';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import '#core/ui/common/Button';
import '#core/ui/common/Container';
import { tapControl } from '#core/ui/common/page.fixture';
import { BaseEditor } from '#core/utils/BaseEditor';
import { BaseView } from './BaseView';
import { BaseLayer } from './google/BaseLayer';
import { keepNamesApart } from './keepNamesApart';
import { MarkerLayer } from './markers/google/MarkerLayer';
import { TrackerLayer } from './trackers/google/TrackerLayer';

import.meta.glob('./trackers/google/*.html', { eager: true });

const CENTER = { lat: 53.55, lng: 9.96 };

class SpotEditor extends Geographic(BaseEditor<void>) {
  protected doCommit(): Outcome<[void]> {
    return resolved(undefined);
  }
}

/** A record with a place that can be edited. */
class Spot extends GeoObject {
  constructor(private readonly m_id: string) {
    super();
    this.setPos(new GeoPoint(CENTER.lng, CENTER.lat));
  }

  getId(): string {
    return this.m_id;
  }

  createEditor(): SpotEditor {
    const editor = new SpotEditor();
    editor.setPos(this.getPos());
    return editor;
  }
}

class SpotView extends BaseView(BaseUIControl) {
  static {
    Classes.createClass(SpotView, 'core.layers.SpotView');
  }

  draw(): void {}
  invalidatePos(): void {}
}

/** A layer whose views can be edited. */
class SpotLayer extends BaseLayer<SpotView, Spot[]> {
  getName(): string {
    return 'Spots';
  }

  protected override doInvalidateManager(spots: Spot[] = []): void {
    for (const spot of spots) {
      const view = create(SpotView, { dataModel: spot, $placementContainer: this.m_$container });
      this.m_views.addItem(spot.getId(), view);
      this.onViewAdded(view);
    }
  }
}

let screen: HTMLElement;
let map: LeafletMap;

beforeEach(() => {
  appDomain.app = { getTracker: () => null } as never;
  document.body.innerHTML = '<div style="width: 300px; height: 400px"></div>';
  screen = document.body.firstElementChild as HTMLElement;
  map = new LeafletMap(screen, { center: CENTER, zoom: 12, minZoom: 2, maxZoom: 20 });
  appDomain.skins.mark = `<div style="position: absolute">
    <div id="infoContainer" data-class="Container" data-skin="_inner" style="position: absolute"><button id="closeButton" data-skin="_inner"></button></div>
    <div id="icon"></div></div>`;
});

test('a mark stands with its tip on its place, and stays closed when it was closed', async () => {
  const layer = create(MarkerLayer, { id: 'markers' });
  layer.setParams({ map });
  const mark = layer.addMarker({ id: 'here', skin: 'mark', ...CENTER, selected: true })!;
  expect(layer.addMarker({ id: 'here', skin: 'mark', ...CENTER })).toBeUndefined();
  const icon = mark.get$Dom().find('#icon > *')[0];
  const readTip = () => {
    const [{ x, width, bottom }, { left, top }] = [icon, screen].map((one) => one.getBoundingClientRect());
    return [x + width / 2 - left, bottom - top];
  };
  expect(readTip()).toEqual([150, 200]);
  map.setCenter({ ...CENTER, lng: 9.97 });
  map.setZoom(10);
  expect(readTip()[0]).toBeLessThan(150);
  expect(mark.getInfoUI()!.getVisible()).toBe(true);

  tapControl(mark.getInfoUI()!.ui('closeButton') as BaseUIControl);
  await expect.poll(() => icon.checkVisibility()).toBe(false);
  map.setZoom(12);
  expect(icon.checkVisibility()).toBe(false);
  layer.removeAllMarkers();
  expect([layer.getViews().getLength(), mark.getIsRemoved(), icon.isConnected]).toEqual([0, true, false]);
});

test('while one view is edited no other can be; it stands where its editor puts it', () => {
  const spots = [new Spot('a'), new Spot('b')];
  const layer = create(SpotLayer);
  layer.setParams({ map, manager: spots });
  const views = layer.getViews().toArray();
  const readAvailable = () => views.map((view) => view.getIsEditingAvailable());
  const editor = views[0].getDataModelEditor() as SpotEditor;
  expect(views[0].getDataModelEditor()).toBe(editor);
  expect(readAvailable()).toEqual([true, false]);
  editor.setPos(new GeoPoint(10, 54));
  expect(views[0].getPos()).toEqual({ lng: 10, lat: 54 });
  editor.cancel();
  expect([readAvailable(), views[0].getPos()?.lat]).toEqual([[true, true], CENTER.lat]);
  spots[1].setPos(new GeoPoint(11, 55));
  expect(views[1].getPos()?.lat).toBe(55);
});

test('a layer on a hidden page comes to life when its map is shown', () => {
  screen.style.display = 'none';
  map.resize();
  const layer = create(SpotLayer);
  layer.setParams({ map, manager: [new Spot('a')] });
  expect(layer.checkCreated().state()).toBe('pending');
  screen.style.display = '';
  map.resize();
  expect([layer.checkCreated().state(), layer.getViews().getLength()]).toEqual(['resolved', 1]);
});

class Car extends Spot {
  getImei = () => this.getId();
  getGeoPos = () => this.getPos();
  getIconId = () => '1';
  getName = () => 'Van';
  getRoutePoint = () => undefined;
  getMovementStatus = () => undefined;
  setMonitoringEnabled() {}
}

async function showCars(count: number) {
  const cars = Array.from({ length: count }, (_, index) => new Car(String(index)));
  const trackers = new HashTableCollection<Car>();
  for (const car of cars) trackers.addItem(car.getId(), car);
  const layer = create(TrackerLayer);
  layer.setParams({ map, manager: { getTrackers: () => trackers } as never });
  const findView = (car: Car) => layer.getViews().getItem(car.getId())?.get$Dom()[0];
  await expect.poll(() => findView(cars[0])?.checkVisibility()).toBe(true);
  return { cars, findView, layer };
}

test('a vehicle glides from where it was seen, however often its place is told meanwhile', async () => {
  vi.spyOn(MediaQueryList.prototype, 'matches', 'get').mockReturnValue(false);
  const [car] = (await showCars(1)).cars;
  for (const _ of [1, 2]) car.setPos(new GeoPoint(CENTER.lng + 0.01, CENTER.lat));
  await expect.poll(() => document.getAnimations()).toHaveLength(1);
  vi.restoreAllMocks();
});

test('the map goes as far as a vehicle needs to be seen, however often it is asked to on its way', async () => {
  vi.spyOn(MediaQueryList.prototype, 'matches', 'get').mockReturnValue(false);
  const { layer } = await showCars(1);
  const [view] = layer.getViews().toArray();
  const latitudes = [1, 2].map(() => {
    view.keepAbove({ bottom: 250, left: 0 });
    return map.getCenter().lat;
  });
  expect(latitudes[0]).not.toBe(CENTER.lat);
  expect(latitudes[1]).toBe(latitudes[0]);
  vi.restoreAllMocks();
});

test('of a crowd only the vehicle glides with which the map may glide', async () => {
  vi.spyOn(MediaQueryList.prototype, 'matches', 'get').mockReturnValue(false);
  const { cars, findView } = await showCars(30);
  appDomain.app = { getTracker: () => cars[7] } as never;
  for (const car of cars) car.setPos(new GeoPoint(CENTER.lng + 0.01, CENTER.lat));
  const readGliding = () => document.getAnimations().map(({ effect }) => (effect as KeyframeEffect).target);
  await expect.poll(readGliding).toEqual([findView(cars[7])]);
  vi.restoreAllMocks();
});

test('of names that would lie across each other a vehicle keeps its own, unless something else is selected', () => {
  const name = (attributes: string, top: number) =>
    `<div class="halvern-Map-Layer"><div ${attributes}><span id="name" style="position: absolute; top: ${top}px">Name</span></div></div>`;
  const van = name('', 8).replace('id="name"', '$& class="halvern-TrackerView-Name"');
  const readShown = (place: string) => {
    screen.innerHTML = place + van;
    keepNamesApart.call(screen);
    return Array.from(screen.querySelectorAll<HTMLElement>('#name'), ({ style }) => style.opacity !== '0');
  };
  expect(readShown(name('', 0))).toEqual([false, true]);
  expect(readShown(name('data-selected="true"', 0))).toEqual([true, false]);
  expect(readShown(name('', 100))).toEqual([true, true]);
});
