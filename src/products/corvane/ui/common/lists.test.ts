import $ from 'jquery';
import { expect, test } from 'vitest';
import '#core/ui/common/Container';
import '#core/ui/common/Label';
import type { List } from '#core/ui/common/List';
import '#core/ui/common/List';
import '#core/ui/common/ListRow';
import '#core/ui/common/Scroll';
import { UIFactory } from '#core/ui/common/UIFactory';

import.meta.glob('/src/**/*.html', { eager: true });

/** The places that each template offers to what fills its rows. */
const PLACES: Record<string, string> = {
  default: 'name',
  selectable: 'name',
  withCheckBox: 'name check',
  withArrow: 'name arrow',
  trackerChooser: 'icon name blocked arrow',
  trackerStatus: 'icon name date time value arrow',
  trackerStatusGroup: 'header itemList',
  trackerShortStatus: 'name date time value',
  trackerEvents: 'icon name date time arrow',
  tripEvents: 'icon name date time arrow',
  trackerCommands: 'icon name arrow',
  datePicker: 'date check',
  log: 'time name',
  historyMessages: 'messageContainer',
  mapTypeSwitcher: 'name check',
  metricChooser: 'name check',
};

test.each(Object.entries(PLACES))('a list of the set %s has rows with %s', (set, places) => {
  const $root = $('<div>').html(`<div data-class="List" data-set="${set}"></div>`);
  const [list] = UIFactory.createControls(UIFactory.prepareUI($root)) as List<string>[];
  list.setRenderer(() => undefined);
  list.setDataProvider(['item']);
  const missing = places.split(' ').filter((place) => !list.getRow(0)!.jq(place).length);
  expect(missing).toEqual([]);
});
