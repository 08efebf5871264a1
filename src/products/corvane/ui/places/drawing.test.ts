import $ from 'jquery';
import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { commands, page as screen, userEvent } from 'vitest/browser';
import { Consts } from '#core/consts/Consts';
import type { LatLng } from '#core/geo/maps/IGeoMap';
import { ZoneFigure } from '#core/layers/zones/google/ZoneFigure';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { tapControl } from '#core/ui/common/page.fixture';
import type { GoogleMapControl } from '#core/ui/map/GoogleMapControl';
import {
  open,
  selectTracker,
  settle,
  signIn,
  startApplication,
  tap,
} from '#products/corvane/application/running.fixture';

const { service, container } = await startApplication({ mapPage: 'Map', optionsPage: 'Page' }, ['places']);
const page = container.getPage('mapPage') as unknown as BaseUIControl;
const getMap = () => page.ui<GoogleMapControl>('map')!.getMap()!;
const isShown = (selector: string) => $(selector)[0]?.checkVisibility() ?? false;
const readZones = async () => Object.values((await commands.readWorld(service)).zones)[0]!;
const findCorners = () => $('[title="Corner"]').get();

await signIn('anna.berg');
selectTracker(0);

beforeEach(async () => {
  await open('optionsPage');
  await open('mapPage');
  await expect.poll(() => isShown('#placesButton')).toBe(true);
  await tap('Zones and places');
});

const findMiddle = (element: Element) => {
  const { x, y, width, height } = element.getBoundingClientRect();
  return { clientX: x + width / 2, clientY: y + height / 2 };
};

/** Touches whatever is uppermost there. */
const touch = (at: { clientX: number; clientY: number }, type = 'click') => {
  const target = document.elementFromPoint(at.clientX, at.clientY)!;
  target.dispatchEvent(new MouseEvent(type, { ...at, bubbles: true, cancelable: true, detail: 1 }));
};

test('the keyboard alone draws a zone, and changes it', async () => {
  const { length } = await readZones();
  await tap('Draw a zone');
  await expect.poll(() => isShown('#zonePanel #nameInput')).toBe(true);
  await expect.poll(() => document.activeElement).toBe(getMap().getDiv());
  // There a screen reader tells what to do.
  expect(
    getMap()
      .getDiv()
      .ariaDescribedByElements!.map(({ textContent }) => textContent),
  ).toEqual(['Tap the map for each corner of the zone.', 'Arrow keys move the map, Enter taps its middle.']);
  for (const arrow of ['{ArrowRight>2/}', '{ArrowDown>2/}', '']) await userEvent.keyboard(`{Enter}${arrow}`);
  expect(findCorners()).toHaveLength(3);
  findCorners()[0]!.focus();
  const { clientX } = findMiddle(findCorners()[0]!);
  await userEvent.keyboard('{ArrowLeft}');
  expect(findMiddle(findCorners()[0]!).clientX).toBeLessThan(clientX);
  await userEvent.keyboard('{Enter}{Enter}');
  await settle();
  expect([$('#hintLabel').text(), document.activeElement]).toEqual([
    'Drag the corners. A tap on an edge adds one.',
    getMap().getDiv(),
  ]);
  await tap('Save');
  await expect.poll(readZones).toHaveLength(length + 1);
  await expect.poll(() => document.activeElement).toBe(getMap().getDiv());
});

test('who draws a zone that can not be saved reads why', async () => {
  await tap('Draw a zone');
  await expect.poll(() => isShown('#zonePanel #nameInput')).toBe(true);
  const { lat, lng } = getMap().getCenter() as LatLng;
  const draw = (north: number, east: number) => {
    getMap().trigger('click', { lat: lat + north / 100, lng: lng + east / 100 });
    return $('#hintLabel').text();
  };
  const hint = 'Tap the map for each corner of the zone.';
  expect([draw(1, 0), draw(1, 1), draw(0, 0)]).toEqual([hint, hint, hint]);
  expect(draw(0, 1)).toBe('Once closed, the outline would cross itself.');
  await tap('Cancel');
});

test('the keyboard goes on from the map when an edit is cancelled', async () => {
  await tap('Draw a zone');
  await expect.poll(() => isShown('#zonePanel #nameInput')).toBe(true);
  $('#zonePanel #closeButton')[0]!.focus();
  await userEvent.keyboard('{Enter}');
  await expect.poll(() => isShown('#zonePanel')).toBe(false);
  await expect.poll(() => document.activeElement).toBe(getMap().getDiv());
});

test('a tap on what stands on the map is one on the map while somebody draws', async () => {
  await tap('Draw a zone');
  const mark = () => $('.leaflet-marker-icon[title="Silver estate"]')[0]!;
  await expect.poll(mark).toBeDefined();
  const { clientX, clientY } = findMiddle(mark());
  touch({ clientX, clientY });
  // Nor does a corner take the taps beside it.
  touch({ clientX: clientX + 50, clientY: clientY + 50 });
  expect(findCorners()).toHaveLength(2);
  await tap('Cancel');
  touch(findMiddle(mark()));
  await expect.poll(() => $('.leaflet-popup').text()).toContain('Silver estate');
  await tap('Zones and places');
  await tap('Draw a zone');
  // On a small phone it would leave no room to draw.
  expect($('.leaflet-popup').text()).toBe('');
  await tap('Cancel');
});

test('a tapped corner shows its menu and leaves the map where it is', async () => {
  await tap('Draw a zone');
  const { clientX, clientY } = findMiddle(getMap().getDiv());
  const corner = { clientX, clientY: clientY - 60 };
  for (const at of [{ clientX: clientX - 90, clientY }, corner, { clientX, clientY }]) touch(at);
  await settle();
  const center = getMap().getCenter();
  touch(corner);
  await expect.poll(() => document.activeElement?.id).toBe('removeVertexButton');
  expect(getMap().getCenter()).toEqual(center);
  await tap('Cancel');
});

test('a zone stays in sight when its user turns the phone', async () => {
  onTestFinished(() => screen.viewport(390, 844));
  await tap('Draw a zone');
  const { clientX, clientY } = findMiddle(getMap().getDiv());
  for (const way of [-90, 0, 90]) touch({ clientX: clientX + way, clientY: clientY + Math.abs(way) });
  const isFree = (corner: Element) => {
    const at = findMiddle(corner);
    // Their handles may touch.
    return Boolean(document.elementFromPoint(at.clientX, at.clientY)?.closest('[title="Corner"]'));
  };
  await screen.viewport(568, 320);
  await expect.poll(() => findCorners().map(isFree)).toEqual([true, true, true]);
  await tap('Cancel');
});

test('who turns the phone after his first corner still sees the map around it', async () => {
  onTestFinished(() => screen.viewport(390, 844));
  await tap('Draw a zone');
  getMap().setZoom(12);
  touch(findMiddle(getMap().getDiv()));
  const isTurned = new Promise((resolve) => getMap().on('resize', resolve));
  await screen.viewport(568, 320);
  await isTurned;
  expect(getMap().getZoom()).toBe(12);
  await tap('Cancel');
});

test('a place goes where its user taps, and its point is under the finger that drags it', async () => {
  await tap('Places');
  tapControl(page.ui('poiList')!.findUI('#editPoiButton')[0]! as BaseUIControl);
  await expect.poll(() => isShown('#poiPanel #nameInput')).toBe(true);
  await settle();
  const pin = $('.leaflet-marker-draggable')[0]!;
  const readPoint = () => {
    const { x, width, bottom } = pin.getBoundingClientRect();
    return [x + width / 2, bottom].map(Math.round);
  };
  touch({ clientX: 150, clientY: 300 });
  expect(readPoint()).toEqual([150, 300]);
  const at = findMiddle(pin);
  touch(at, 'mousedown');
  for (const step of [20, 40]) touch({ ...at, clientX: at.clientX + step }, 'mousemove');
  expect(readPoint()).toEqual([190, Math.round(at.clientY)]);
  touch(at, 'mouseup');
  await tap('Cancel');
});

/** Both for corners and for the whole zone, which listen to events of their own. */
const drag = ({ clientX, clientY }: { clientX: number; clientY: number }) => {
  const target = document.elementFromPoint(clientX, clientY)!;
  ['down', 'move', 'move', 'up'].forEach((step, index) => {
    const finger = {
      clientX: clientX + 10 * index,
      clientY,
      bubbles: true,
      cancelable: true,
      isPrimary: true,
    };
    for (const kind of ['pointer', 'mouse']) target.dispatchEvent(new PointerEvent(kind + step, finger));
  });
};

test('a zone that is being saved takes no changes', async () => {
  tapControl(page.ui('zoneList')!.findUI('#editButton')[0]! as BaseUIControl);
  await expect.poll(findCorners).not.toEqual([]);
  await settle();
  // An area that is not drawn yet takes no finger: the map would go along with that.
  for (const _ of [1, 2]) await new Promise(requestAnimationFrame);
  const isMenuOpen = () => $('[id=removeVertexButton]:visible').length > 0;
  /** Whether a corner, and the whole zone, go with the finger that drags them. */
  const tryAll = () => {
    const places = findCorners().map(findMiddle);
    const findMean = (axis: 'clientX' | 'clientY') =>
      places.reduce((sum, place) => sum + place[axis], 0) / places.length;
    const middle = { clientX: findMean('clientX'), clientY: findMean('clientY') };
    return [places[0]!, middle].map((place) => {
      const { clientX } = findMiddle(findCorners()[0]!);
      drag(place);
      return findMiddle(findCorners()[0]!).clientX !== clientX;
    });
  };
  expect(tryAll()).toEqual([true, true]);
  findCorners()[0]!.click();
  expect(isMenuOpen()).toBe(true);
  await commands.breakNext(service, 'gz_geozone_set', 'late');
  await tap('Save');
  expect(isMenuOpen()).toBe(false);
  findCorners()[0]!.click();
  expect([isMenuOpen(), ...tryAll()]).toEqual([false, false, false]);
  await commands.repair(service);
  await expect.poll(findCorners).toEqual([]);
});

test('a deployment can have larger corners', async () => {
  const { ZONE_EDITOR_POLYGON_SETTINGS: settings } = ZoneFigure;
  const points = { default: { ...settings.points.default, scale: 20 } };
  Consts.configure({ ZONE_EDITOR_POLYGON_SETTINGS: { ...settings, points } } as never);
  tapControl(page.ui('zoneList')!.findUI('#editButton')[0]! as BaseUIControl);
  await expect.poll(findCorners).not.toEqual([]);
  expect(findCorners()[0]!.offsetWidth).toBeGreaterThan(39);
});
