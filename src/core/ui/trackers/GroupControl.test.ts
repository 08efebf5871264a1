import { beforeEach, expect, test } from 'vitest';
import { Collection } from '#core/collections/Collection';
import { appDomain } from '#core/system/appDomain';
import type { List } from '#core/ui/common/List';
import { build } from '#core/ui/common/page.fixture';
import '#core/ui/common/List';
import '#core/ui/common/ListRow';
import type { GroupControl } from './GroupControl';
import './GroupControl';

interface Item {
  group: string;
  name: string;
  isHidden?: boolean;
}

const MARKUP = `<div data-class="GroupControl" data-skin="_inner">
  <div id="groupList" data-class="List" data-skin="_inner"><div id="rows"><div id="row" data-class="ListRow">
    <b id="header"></b>
    <div id="itemList" data-class="List" data-skin="_inner"><div id="rows"><i id="row" data-class="ListRow"></i></div></div>
  </div></div></div></div>`;

const byGroup = ({ group }: Item) => group;
const isShown = ({ isHidden }: Item) => !isHidden;

let control: GroupControl<Item>;
let items: Collection<Item>;

beforeEach(() => {
  appDomain.skins = {};
  [control] = build<GroupControl<Item>>(MARKUP);
  control.setRenderer(({ groupId, itemCollView }, $row) => {
    $row.find('#header').text(`${groupId}: `);
    const list = $row.find('#itemList').iui<List<Item>>()!;
    list.setRenderer(({ name }, $item) => void $item.text(name));
    list.setDataProvider(itemCollView);
  });
  items = new Collection<Item>([
    { group: 'Engine', name: 'a' },
    { group: 'doors', name: 'b' },
    { group: 'Body', name: 'c', isHidden: true },
    { group: 'Engine', name: 'd' },
  ]);
});

const shown = () =>
  control
    .findJQ('#groupList > #rows')
    .children()
    .get()
    .map((row) => row.textContent.replace(/\s/g, ''));

test('a group stands for each id that has visible items, in the order of the ids', () => {
  control.setDataProvider(items, byGroup, isShown);
  expect(shown()).toEqual(['doors:b', 'Engine:ad']);
  items.getItem(2)!.isHidden = false;
  items.push({ group: '02', name: 'e' });
  items.push({ group: '2', name: 'f' });
  expect(shown()).toEqual(['02:e', '2:f', 'Body:c', 'doors:b', 'Engine:ad']);
  items.removeItemAt(1);
  expect(shown()).not.toContain('doors:b');
});

test('groups can be ordered and all items shown', () => {
  control.setDataProvider(
    items,
    byGroup,
    null,
    (a, b) => b.itemCollView.getLength() - a.itemCollView.getLength(),
  );
  expect(shown()).toEqual(['Engine:ad', 'doors:b', 'Body:c']);
});

test('a collection that is no longer shown, or whose control is gone, is let go', () => {
  control.setDataProvider(items, byGroup);
  control.setDataProvider();
  expect([shown(), items.getWatched()]).toEqual([[], false]);
  control.setDataProvider(items, byGroup);
  items.push({ group: 'x', name: 'x' });
  control.remove();
  expect(items.getWatched()).toBe(false);
});
