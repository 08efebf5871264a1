import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Collection } from '#core/collections/Collection';
import { CollectionView } from '#core/collections/CollectionView';
import { appDomain } from '#core/system/appDomain';
import type { FilteredList } from './FilteredList';
import './FilteredList';
import '#core/ui/common/List';
import '#core/ui/common/ListRow';
import { build } from '#core/ui/common/page.fixture';
import type { TextInput } from '#core/ui/common/TextInput';
import '#core/ui/common/TextInput';

interface Town {
  name: string;
}

const towns = ['Berlin', 'Bern', 'Oberhausen', 'Hamburg'].map((name) => ({ name }));

function buildList(attributes = '') {
  const [list] = build<FilteredList<Town>>(`
    <div data-class="FilteredList" ${attributes}>
      <input id="textInput" type="text">
      <div id="innerList" data-class="List" data-skin="_inner">
        <div id="rows"><p id="row" data-class="ListRow" data-set="withCheckBox"></p></div>
      </div>
    </div>`);
  list.setRenderer((town, $row) => void $row.text(town.name));
  list.setItemTextFieldName('name');
  list.setDataProvider(towns);
  const field = list.ui<TextInput>('textInput')!;
  return {
    list,
    field,
    shown: () =>
      list
        .jq('rows')
        .children()
        .get()
        .map((row) => row.textContent),
    type: (text: string) => {
      field.getInput().value = text;
      field.trigger('input');
    },
  };
}

beforeEach(() => {
  vi.useFakeTimers();
  appDomain.skins = {};
});

afterEach(() => void vi.useRealTimers());

test.each([
  { attributes: '', text: 'b', expected: ['Berlin', 'Bern', 'Oberhausen', 'Hamburg'] },
  { attributes: 'data-max-visible-items-count="3"', text: 'b', expected: [] },
  { attributes: '', text: 'BER', expected: ['Berlin', 'Bern'] },
  { attributes: 'data-min-chars-count="1"', text: 'o', expected: ['Oberhausen'] },
  { attributes: 'data-is-any-entry="true"', text: 'ber', expected: ['Berlin', 'Bern', 'Oberhausen'] },
])('"$text" leaves $expected in a list $attributes', ({ attributes, text, expected }) => {
  const { shown, type } = buildList(attributes);
  type(text);
  vi.advanceTimersByTime(500);
  expect(shown()).toEqual(expected);
});

test('it waits for a pause in typing', () => {
  const { shown, type } = buildList();
  for (const text of ['h', 'ha', 'ham']) {
    type(text);
    vi.advanceTimersByTime(499);
  }
  expect(shown()).toHaveLength(4);
  vi.advanceTimersByTime(1);
  expect(shown()).toEqual(['Hamburg']);
});

test('the text of a chosen item stands in the field, and the list stays as it is', () => {
  const { list, field, shown, type } = buildList();
  type('be');
  vi.advanceTimersByTime(500);
  list.setSelectedIndex(1, { trigger: true });
  expect(field.getText()).toBe('be');
  vi.advanceTimersByTime(600);
  expect([field.getText(), shown(), list.getSelectedItem()]).toEqual(['Bern', ['Berlin', 'Bern'], towns[1]]);
});

test('an item chosen by the application is shown, whatever the user has typed', () => {
  const { list, field, shown, type } = buildList();
  type('ham');
  vi.advanceTimersByTime(500);
  list.setSelectedItem(towns[0]);
  expect([field.getText(), shown(), list.getSelectedItem()]).toEqual(['Berlin', ['Berlin'], towns[0]]);
  list.setSelectedItem({ name: 'elsewhere' });
  expect([field.getText(), list.getSelectedItem()]).toEqual(['Berlin', undefined]);
});

test('it filters for itself alone, and other data begin with an empty field', () => {
  const { list, field, shown, type } = buildList();
  const view = new CollectionView(new Collection([...towns]));
  list.setDataProvider(view);
  type('ham');
  list.setDataProvider(view);
  expect([field.getText(), shown(), view.getLength()]).toEqual(['ham', ['Hamburg'], 4]);
  list.setDataProvider(new Collection([towns[1]]));
  expect([field.getText(), shown()]).toEqual(['', ['Bern']]);
});

test('Enter ends the typing', async () => {
  vi.useRealTimers();
  const { field } = buildList();
  field.focus();
  await userEvent.keyboard('be{Enter}');
  expect([field.getText(), document.activeElement]).toEqual(['be', document.body]);
});
