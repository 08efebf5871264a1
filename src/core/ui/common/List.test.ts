import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Collection } from '#core/collections/Collection';
import { CollectionView } from '#core/collections/CollectionView';
import { appDomain } from '#core/system/appDomain';
import { HashTable } from '#core/system/HashTable';
import type { BaseUIControl } from './BaseUIControl';
import type { List } from './List';
import './List';
import type { ListRow } from './ListRow';
import './ListRow';
import './Scroll';
import { build, tapControl } from './page.fixture';

class Car {
  constructor(private m_name: string) {}

  getName(): string {
    return this.m_name;
  }

  setName(name: string): void {
    this.m_name = name;
  }
}

const [audi, bmw, citroen, dacia] = ['Audi', 'BMW', 'Citroen', 'Dacia'].map((name) => new Car(name));

const table = new HashTable<Car>();
table.addItem('b', bmw);
table.addItem('a', audi);

/** A list with its own markup. Its rows stay selected, unless the attributes name another set. */
const markup = (rowAttributes = '', listAttributes = '') => `
  <div data-class="List" data-skin="_inner" ${listAttributes}>
    <div id="rows"><p id="row" data-class="ListRow" ${rowAttributes} data-set="selectable"></p></div>
  </div>`;

function buildList(rowAttributes?: string, listAttributes?: string) {
  const [list] = build<List<Car>>(markup(rowAttributes, listAttributes));
  const told: (string | undefined)[] = [];
  list.setRenderer((car, $row) => void $row.text(car.getName()));
  list.addCBSelectedItem((car) => told.push(car?.getName()));
  return { list, told };
}

const rowsOf = (list: BaseUIControl) => list.jq('rows').children().get();
const textsOf = (list: BaseUIControl) => rowsOf(list).map((row) => row.textContent);
const selectedOf = (list: BaseUIControl) =>
  rowsOf(list)
    .filter((row) => row.dataset.state?.includes('selected'))
    .map((row) => row.textContent);
const wait = (milliseconds: number) => void vi.advanceTimersByTime(milliseconds);

const tapRow = <T>(list: List<T>, index: number) => {
  tapControl(list.getRow(index)!);
  wait(1000);
};

beforeEach(() => {
  vi.useFakeTimers();
  appDomain.skins = {};
});

afterEach(() => {
  if (vi.isFakeTimers()) vi.runAllTimers();
  vi.useRealTimers();
});

test.each([
  { provider: [audi, bmw], expected: ['Audi', 'BMW'] },
  { provider: table, expected: ['BMW', 'Audi'] },
  { provider: new Collection([citroen]), expected: ['Citroen'] },
  { provider: null, expected: [] },
])('shows $expected', ({ provider, expected }) => {
  const { list } = buildList();
  list.setDataProvider([dacia]);
  list.setDataProvider(provider);
  expect(textsOf(list)).toEqual(expected);
});

test('without a renderer an item stands in its row as text', () => {
  const [list] = build<List<string>>(markup());
  list.setDataProvider(['<b>bold</b>']);
  expect(textsOf(list)).toEqual(['<b>bold</b>']);
});

test('binding the same again builds new rows only from what tells of no changes', () => {
  const { list } = buildList();
  const array = [audi];
  const isRebuilt = (provider: Car[] | Collection<Car>, options = {}) => {
    list.setDataProvider(provider);
    const [row] = rowsOf(list);
    list.setDataProvider(provider, options);
    return rowsOf(list)[0] !== row;
  };
  expect(isRebuilt(array)).toBe(true);
  expect(isRebuilt(array, { staticData: true })).toBe(false);
  expect(isRebuilt(new Collection([audi]))).toBe(false);
});

test.each<[string, (list: BaseUIControl) => void, (list: BaseUIControl) => void]>([
  [
    'finds the lock',
    (list) => list.getParentPage()!.setVisible(false),
    (list) => list.getParentPage()!.setVisible(true),
  ],
  [
    'goes back',
    (list) => vi.spyOn(list, 'findPageContainer').mockReturnValue({ isStaying: () => false } as never),
    () => vi.restoreAllMocks(),
  ],
])(
  'whoever %s before he sees what he has chosen has chosen nothing, and can do so later',
  (_, leave, comeBack) => {
    const { list, told } = buildList();
    list.setDataProvider([audi, bmw]);
    tapControl(list.getRow(0)!);
    wait(200);
    leave(list);
    wait(1000);
    comeBack(list);
    expect([told, selectedOf(list)]).toEqual([[], []]);
    tapRow(list, 0);
    expect(told).toEqual(['Audi']);
  },
);

test('an option stays chosen, however soon its user leaves', () => {
  const { list, told } = buildList();
  list.jq('rows').attr('role', 'listbox');
  list.setDataProvider([audi, bmw]);
  const page = list.getParentPage()!;
  tapControl(list.getRow(0)!);
  page.setVisible(false);
  wait(1000);
  page.setVisible(true);
  expect([told, selectedOf(list)]).toEqual([['Audi'], ['Audi']]);
});

test('rows follow their collection, and the selection follows its item until that goes', () => {
  const { list, told } = buildList();
  const cars = new Collection([audi, bmw]);
  const view = new CollectionView(cars);
  list.setDataProvider(view);
  list.setSelectedItem(bmw);
  view.addSort((a, b) => b.getName().localeCompare(a.getName()));
  cars.push(citroen);
  expect([textsOf(list), selectedOf(list)]).toEqual([['Citroen', 'BMW', 'Audi'], ['BMW']]);
  expect(rowsOf(list).map((row) => row.dataset.state)).toEqual(['first', 'selected', 'last']);
  expect([list.getSelectedIndex(), told]).toEqual([1, []]);
  cars.removeItem(bmw);
  expect([list.getSelectedItem(), selectedOf(list), told]).toEqual([undefined, [], [undefined]]);
});

test('a watched call draws the row of its item, and no other', () => {
  const { list } = buildList();
  const drawn: string[] = [];
  list.setDataProvider([audi, bmw]);
  list.addItemsWatch(['setName']);
  list.setRenderer((car) => void drawn.push(car.getName()));
  drawn.length = 0;
  bmw.setName('BMW i3');
  bmw.setName('BMW');
  wait(10);
  expect([drawn, rowsOf(list)[1].dataset.state]).toEqual([['BMW'], 'last']);
});

test('where all changes are watched, only the rows that follow the others are filled', () => {
  const { list } = buildList('', 'data-is-watched="true"');
  const cars = new Collection([audi, bmw]);
  const drawn: string[] = [];
  list.setRenderer((car) => void drawn.push(car.getName()));
  list.setDataProvider(cars);
  cars.push(citroen);
  expect(drawn).toEqual(['Audi', 'BMW', 'BMW', 'Citroen']);
  expect(rowsOf(list).map((row) => row.dataset.state)).toEqual(['first', '', 'last']);
  cars.removeItem(audi);
  expect(drawn.slice(4)).toEqual(['BMW', 'Citroen']);
});

test('rows of items that stay are not touched, so that a finger or the focus can rest on them', () => {
  const { list, told } = buildList('tabindex="0"');
  const cars = new Collection([audi, bmw, citroen]);
  list.setDataProvider(cars, { sort: (a, b) => b.getName().localeCompare(a.getName()) });
  const row = list.getRow(1)!;
  row.focus();
  row.trigger('vmousedown');
  cars.push(dacia);
  cars.removeItem(audi);
  row.trigger('vmouseup').trigger('vclick');
  wait(1000);
  expect([textsOf(list), told]).toEqual([['Dacia', 'Citroen', 'BMW'], ['BMW']]);
  expect(document.activeElement).toBe(rowsOf(list)[2]);
  list.setDataProvider([audi, bmw, citroen]);
  expect(document.activeElement).toBe(rowsOf(list)[2]);
});

test('new data fill the rows of what was there under the same keys', () => {
  const { list } = buildList('tabindex="0"');
  const getKey = (car: Car) => car.getName()[0];
  list.setDataProvider([audi, bmw], { getKey });
  const [row] = rowsOf(list);
  row.focus();
  list.setSelectedItem(audi);
  list.setDataProvider([citroen, new Car('Alfa')], { getKey });
  expect([textsOf(list), rowsOf(list)[1], document.activeElement]).toEqual([['Citroen', 'Alfa'], row, row]);
  expect([list.getSelectedItem(), selectedOf(list)]).toEqual([undefined, []]);
});

test('a record that can’t be drawn takes no other away', () => {
  const { list } = buildList();
  list.setDataProvider([audi]);
  list.setRenderer((car, $row) => {
    if (car === audi) throw new Error('no such picture');
    $row.text(car.getName());
  });
  list.setDataProvider([bmw, audi, citroen]);
  wait(10);
  expect(
    rowsOf(list)
      .filter((row) => row.checkVisibility())
      .map((row) => row.textContent),
  ).toEqual(['BMW', 'Citroen']);
});

test('a long list shows its first rows, and the others when these are drawn or somebody asks for one', () => {
  const { list } = buildList('', 'data-rows-at-once="2"');
  const cars = new Collection([audi, bmw, citroen, dacia]);
  list.setDataProvider(cars);
  expect([textsOf(list), list.isComplete()]).toEqual([['Audi', 'BMW'], false]);
  cars.removeItem(audi);
  wait(1000);
  expect([textsOf(list), list.isComplete()]).toEqual([['BMW', 'Citroen', 'Dacia'], true]);
  list.setDataProvider([]);
  list.setDataProvider([audi, bmw, citroen, dacia]);
  list.setSelectedItem(dacia);
  expect([textsOf(list).length, selectedOf(list)]).toEqual([4, ['Dacia']]);
});

test('what has left the data is no longer selected', () => {
  const { list } = buildList('data-unselectable="true"', 'data-multiple-selection-enabled="true"');
  const cars = new Collection([audi, bmw]);
  list.setDataProvider(cars);
  list.setMultipleSelected([audi, bmw]);
  cars.removeItem(audi);
  cars.push(audi);
  expect(selectedOf(list)).toEqual(['BMW']);
  list.setDataProvider([citroen]);
  list.setDataProvider(cars);
  expect(selectedOf(list)).toEqual([]);
});

test('a removed list lets go of its data', () => {
  const { list } = buildList();
  const cars = new Collection([audi]);
  list.setDataProvider(cars, { filters: [() => true] });
  list.addItemsWatch(['setName']);
  expect(cars.getWatched()).toBe(true);
  list.remove();
  expect(cars.getWatched()).toBe(false);
});

test.each([
  { index: 1, selected: 'BMW', told: ['BMW'] },
  { index: 2, selected: 'Audi', told: [] },
  { index: 3, selected: undefined, told: [undefined] },
  { index: -2, selected: undefined, told: [undefined] },
])('index $index selects $selected where the third row is for no selection', ({ index, selected, told }) => {
  const one = buildList();
  one.list.setDataProvider([audi, bmw, citroen]);
  one.list.getRow(2)!.setNotSelectable(true);
  one.list.setSelectedIndex(0);
  one.list.setSelectedIndex(index, { trigger: true });
  expect([one.list.getSelectedItem()?.getName(), one.told]).toEqual([selected, told]);
});

test('the only item is selected by itself where that is asked for', () => {
  const { list, told } = buildList();
  list.setDataProvider([audi, bmw], { autoSelectSingleItem: true });
  list.setDataProvider([citroen], { autoSelectSingleItem: true });
  expect(told).toEqual(['Citroen']);
});

test.each([
  { attributes: '', told: [['Audi'], [], ['BMW']], selected: ['BMW'] },
  { attributes: 'data-unselectable="true"', told: [['Audi'], [undefined], ['BMW']], selected: ['BMW'] },
  {
    attributes: 'data-set="default"',
    told: [
      ['Audi', undefined],
      ['Audi', undefined],
      ['BMW', undefined],
    ],
  },
  { attributes: 'data-not-selectable="true"', told: [[], [], []] },
])('taps on the first row, on it again and on the second: rows $attributes', (one) => {
  const { list, told } = buildList(one.attributes);
  list.setDataProvider([audi, bmw]);
  const heard = [0, 0, 1].map((index) => {
    tapRow(list, index);
    return told.splice(0);
  });
  expect([heard, selectedOf(list)]).toEqual([one.told, one.selected ?? []]);
});

test('several items can be selected at once', () => {
  const { list, told } = buildList('data-unselectable="true"', 'data-multiple-selection-enabled="true"');
  const names = () => list.getMultipleSelected()!.map((car) => car.getName());
  const cars = new Collection([audi, bmw, citroen]);
  list.setDataProvider(cars);
  for (const index of [2, 0, 2]) tapRow(list, index);
  expect([names(), told]).toEqual([['Audi'], ['Citroen', 'Audi', undefined]]);
  list.getRow(2)!.setNotSelectable(true);
  list.setMultipleSelected([bmw, citroen]);
  cars.push(dacia);
  expect([names(), selectedOf(list), told.slice(3)]).toEqual([['BMW'], ['BMW'], ['BMW']]);
  list.setMultipleSelected(null);
  expect([names(), selectedOf(list), told.slice(4)]).toEqual([[], [], [undefined]]);
  list.setMultipleSelected([audi, bmw]);
  list.setMultipleSelected([bmw]);
  list.setMultipleSelected([]);
  expect(told.slice(5)).toEqual(['BMW', undefined, undefined]);
});

test('in a group of lists one item is selected', () => {
  const lists = build<List<Car>>(markup('', 'data-group-id="cars"').repeat(2));
  const told = vi.fn();
  for (const list of lists) list.setDataProvider([audi]);
  lists[0].addCBSelectedItem(told);
  lists[0].setSelectedIndex(0);
  lists[1].setSelectedIndex(0);
  expect([lists.map((list) => list.getSelectedIndex()), told.mock.calls]).toEqual([[-1, 0], []]);
});

test('rows that look different when selected are drawn again', () => {
  const { list } = buildList('', 'data-is-render-on-selection="true"');
  list.setDataProvider([audi, bmw]);
  list.setRenderer((_, $row) => void $row.text($row.iui<ListRow>()!.getSelected() ? 'open' : 'shut'));
  list.setSelectedIndex(0);
  list.setSelectedIndex(1);
  expect(textsOf(list)).toEqual(['shut', 'open']);
});

test('a tap counts though the list changes meanwhile, and the row comes free', () => {
  const { list, told } = buildList('data-set="default"');
  const cars = new Collection([audi, bmw]);
  list.setDataProvider(cars);
  tapControl(list.getRow(1)!);
  wait(200);
  cars.removeItem(audi);
  wait(250);
  wait(300);
  expect([told, selectedOf(list)]).toEqual([['BMW', undefined], []]);
});

test('the rows may stand in the markup, and their data are the items', () => {
  const row = (data: string) =>
    `<p data-class="ListRow" data-set="mainMenu" data-data="${data}">${data}!</p>`;
  const [list] = build<List<string>>(
    `<div data-class="List" data-skin="_inner" data-inline="true"><div id="rows">${row('map') + row('status')}</div></div>`,
  );
  const told = vi.fn();
  list.addCBSelectedItem(told);
  tapRow(list, 1);
  expect([told.mock.calls, textsOf(list)]).toEqual([
    [['status'], [undefined]],
    ['map!', 'status!'],
  ]);
});

test.each([
  ['default', 'halvern-ListRow-Selected'],
  ['mainMenu', 'halvern-ListRow-MainMenu-Selected'],
  ['listEvent', 'halvern-ListRow-Event-Selected'],
  ['trackerShortStatus', 'halvern-ListRow-Event-Selected'],
  ['logs', 'halvern-ListRow-Event-Selected'],
])('a row of the set %s has the class %s while it is pressed or selected', (set, css) => {
  const [row] = build<ListRow>(`<p data-class="ListRow" data-set="${set}"></p>`);
  const hasClass = () => row.get$Dom().hasClass(css);
  row.setPressed(true);
  const pressed = hasClass();
  row.setPressed(false);
  const free = hasClass();
  row.setSelected(true);
  expect([pressed, free, hasClass()]).toEqual([true, false, true]);
});

test('a row is pressed under the finger, and free when that slides off', () => {
  const { list, told } = buildList();
  list.setDataProvider([audi]);
  const row = list.getRow(0)!;
  row.trigger('vmousedown');
  expect(row.getPressed()).toBe(true);
  row.trigger('vmouseout');
  row.trigger('vmouseup').trigger('vclick');
  wait(1000);
  expect([row.getPressed(), row.getSelected(), told]).toEqual([false, false, []]);
});

test('finger and keyboard choose; the keyboard stays in a list whose rows are built anew', async () => {
  vi.useRealTimers();
  const { list, told } = buildList('role="button" tabindex="0"');
  const cars = new Collection([audi, bmw]);
  list.setDataProvider(cars);
  await userEvent.click(rowsOf(list)[0]);
  await vi.waitFor(() => expect(told).toEqual(['Audi']));
  await userEvent.keyboard('{Tab}');
  cars.push(citroen);
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(told).toEqual(['Audi', 'BMW']));
  list.setDisabled(true);
  expect(rowsOf(list)[2].matches(':is([inert] *)')).toBe(true);
});

test('a list of options has a name: its own, or that of its page', () => {
  const options = (attributes: string) =>
    `<div data-class="List" data-skin="_inner"><div id="rows" role="listbox" ${attributes}></div></div>`;
  const lists = build(`<h1>Cars</h1>${options('')}${options('aria-label="Units"')}`);
  wait(10);
  const names = lists.map((list) =>
    list.jq('rows')[0].ariaLabelledByElements?.map((name) => name.textContent),
  );
  expect(names).toEqual([['Cars'], undefined]);
});
