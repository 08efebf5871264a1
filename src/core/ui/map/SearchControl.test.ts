import $ from 'jquery';
import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { rejected } from '#core/base/Deferred';
import { Strings } from '#core/resources/Strings';
import '#core/resources/defaultStrings';
import '#core/resources/imageTable';
import '#core/resources/localeTables';
import { appDomain } from '#core/system/appDomain';
import { type Account, openAccount } from '#core/trackers/account.fixture';
import type { ITracker } from '#core/trackers/ITracker';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { build, tapControl } from '#core/ui/common/page.fixture';
import '#core/ui/common/Button';
import '#core/ui/common/Container';
import '#core/ui/common/Label';
import '#core/ui/common/List';
import '#core/ui/common/ListRow';
import '#core/ui/common/more/Popup';
import '#core/ui/common/Scroll';
import '#core/ui/common/Spinner';
import '#core/ui/common/TextInput';
import { Searcher } from '#core/utils/search/Searcher';
import type { GoogleMapControl } from './GoogleMapControl';
import './GoogleMapControl';
import './googleMapControl.css';
import './GoogleMapTypeSwitcher';
import './SearchControl';

import.meta.glob(['./*.html', '../common/*.html', '../common/more/*.html'], { eager: true });

Object.assign(Searcher, { SEARCHER_TIMEOUT: 50 });

let account: Account;
let map: GoogleMapControl;

beforeEach(async () => {
  account = await openAccount();
  await account.user.load();
  const { rateManager, trackerManager, selected } = account;
  Object.assign(appDomain.app, {
    getRateManager: () => rateManager,
    getTrackerManager: () => trackerManager,
    setTracker: (tracker: ITracker) => {
      selected.tracker = tracker;
    },
  });
  await Strings.setLocale('en_US');
  [map] = build<GoogleMapControl>('<div id="map" data-class="GoogleMapControl"></div>');
  map.get$Dom().height(600);
  await map.load();
  // This button clicks when it is pressed.
  map.ui('searchControl')!.ui('openButton')!.trigger('vmousedown').trigger('vmouseup');
  await expect.poll(() => $('#searchContainer').is(':visible')).toBe(true);
});

const getRows = () => $('#innerList [role=option]').get();
const readRows = () => getRows().map((row) => $(row).find('#name').text());
const isListed = () => $('#innerList').iui()!.getVisible();
const type = (text: string) => $('#textInput').val(text).trigger('input');
const press = (key: string) => $('#textInput').trigger($.Event('keydown', { key }));
const getMarks = () => map.getMarkerLayer()!.getViews().toArray();

test('an address that is chosen gets a mark, in place of the one before', async () => {
  for (const [text, address] of [
    ['lin', 'Lindenstraße 1, Hamburg'],
    ['werft', 'Werftstraße 1, Hamburg'],
  ]) {
    type(text);
    await expect.poll(readRows).toContain(address);
    tapControl($(getRows()[0]).iui()!);
    await expect.poll(() => $('#addressLabel').text()).toBe(address);
    expect([$('#textInput').val(), isListed(), getMarks().length]).toEqual([address, false, 1]);
    const { lat, lng } = getMarks()[0].getPos()!;
    expect(map.getMap()!.getBounds()!.contains({ lat: lat!, lng: lng! })).toBe(true);
  }
});

test('an Enter that ends a Chinese word chooses nothing', async () => {
  type('estate');
  await expect.poll(readRows).toEqual(['Silver estate']);
  const options = { key: 'Enter', keyCode: 229, bubbles: true };
  $('#textInput')[0].dispatchEvent(new KeyboardEvent('keydown', options));
  expect([$('#textInput').val(), isListed()]).toEqual(['estate', true]);
});

test('a search that finds nothing says so, also when addresses are not to be had', async () => {
  const readNotice = () => $('#searchNotice:visible').text();
  type('qqq');
  await expect.poll(readNotice).toBe('No data');
  type('q');
  await expect.poll(readNotice).toBe('');
  await commands.breakNext(account.service, 'geocoding/g/json', 'cut');
  type('qqqq');
  await expect.poll(readNotice).toMatch(/^Connection error/);
  type('estate');
  await expect.poll(readRows).toEqual(['Silver estate']);
  await expect.poll(readNotice).toBe('');
});

test('a vehicle without a position does not seem to be at the address that was found before', async () => {
  type('lin');
  await expect.poll(readRows).toContain('Lindenstraße 1, Hamburg');
  tapControl($(getRows()[0]).iui()!);
  await expect.poll(getMarks).toHaveLength(1);
  const camera = map.getCamera()!;
  camera.setZoom(9);
  type('motor');
  await expect.poll(readRows).toEqual(['Motorbike']);
  press('Enter');
  expect([account.selected.tracker?.getName(), getMarks(), camera.getZoom()]).toEqual(['Motorbike', [], 9]);
});

test('the keys lead from result to result, and the vehicle that they reach is the selected one', async () => {
  const getName = () => account.selected.tracker?.getName();
  type('er');
  await expect.poll(readRows).toEqual(['Silver estate', 'Delivery van 2']);
  const reached = ['ArrowDown', 'ArrowDown', 'ArrowDown', 'ArrowUp'].map((key) => {
    press(key);
    return getName();
  });
  expect(reached).toEqual(['Silver estate', 'Delivery van 2', 'Silver estate', 'Delivery van 2']);
  press('Enter');
  expect([$('#textInput').val(), isListed()]).toEqual(['Delivery van 2', false]);
});

test('who presses Enter gets the first result, but none that was found for an earlier text', async () => {
  type('estate');
  await expect.poll(readRows).toEqual(['Silver estate']);
  type('motor');
  press('Enter');
  expect([account.selected.tracker, isListed()]).toEqual([null, true]);
  await expect.poll(readRows).toEqual(['Motorbike']);
  press('Enter');
  expect(account.selected.tracker?.getName()).toBe('Motorbike');

  type('lin');
  await expect.poll(readRows).toEqual(['Lindenstraße 1, Hamburg']);
  await commands.breakNext(account.service, 'geocoding/g/json', 'late');
  type('ulmen');
  await expect.poll(readRows).toEqual([]);
  press('Enter');
  expect([$('#textInput').val(), getMarks()]).toEqual(['ulmen', []]);
});

test('where there are places of the own, an address can become one', async () => {
  const editor = { setPos: vi.fn(), setName: vi.fn() };
  const alert = vi.fn();
  Object.assign(appDomain.app, {
    getPoiManager: () => ({
      getCollection: () => ({ toArray: () => [{ getName: () => 'Rosengarten' }] }),
      createPoi: () => ({ createEditor: () => editor }),
      addPoi: () => rejected(),
    }),
    getRateManager: () => ({
      getEnabledService: (_: unknown, id: string) =>
        ['GeozoneQuantity', 'POIAdditionFromAdressSearch'].includes(id),
    }),
    getUIManager: () => ({ alert }),
  });
  type('rosen');
  await expect.poll(readRows).toEqual(['Rosenstraße 1, Hamburg']);
  // Not every map shows them.
  map.ui('searchControl')!.setParams({ poiLayer: { getViews: () => undefined } });
  type('rosen');
  await expect.poll(readRows).toEqual(['Rosenstraße 1, Hamburg', 'Rosengarten']);
  press('ArrowDown');
  await expect.poll(getMarks).toHaveLength(1);
  press('ArrowUp');
  tapControl(getMarks()[0].ui('addPoiButton') as BaseUIControl);
  expect(editor.setName).toHaveBeenCalledWith('Rosenstraße 1, Hamburg');
  expect([getMarks(), alert.mock.calls.length]).toEqual([[], 1]);
});
