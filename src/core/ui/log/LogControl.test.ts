import { beforeEach, expect, test } from 'vitest';
import { Log } from '#core/debug/Log';
import { appDomain } from '#core/system/appDomain';
import { build } from '#core/ui/common/page.fixture';
import { putApp } from '#core/user/putApp.fixture';
import '#core/ui/common/List';
import '#core/ui/common/ListRow';
import type { LogControl } from './LogControl';
import './LogControl';

beforeEach(() => {
  putApp();
  Log.setLevel(Log.LEVEL_INFO);
  appDomain.strings = { TIME_FORMAT: (time: Date) => typeof time.getTime() };
  appDomain.skins = {
    listLog:
      '<div><div id="rows"><i id="row" data-class="ListRow" data-set="logs" data-not-selectable="true"><b id="time"></b>|<b id="name"></b></i></div></div>',
    logControl: '<div><div id="logList" data-class="List" data-set="log"></div></div>',
  };
});

const buildLog = (attributes = '') =>
  build<LogControl>(`<div data-class="LogControl" ${attributes}></div>`)[0];
const messages = (log: LogControl) => log.getLogItems().map(({ message }) => message);
const fill = (log: LogControl, count: number) => {
  for (let number = 1; number <= count; number++) log.info(number);
};

test('it follows the log from when it is switched on until it is off or gone', () => {
  const log = buildLog();
  Log.info('before');
  log.enableLogListener(true);
  log.enableLogListener(true);
  Log.warn('<b>hot</b>', 'Engine');
  Log.error(new Error('cold'));
  Log.trace('too fine');
  const rows = log.jq('rows').children().get();
  expect(rows.map((row) => [row.textContent, row.dataset.state])).toEqual([
    ['number|Error: cold', 'notSelectable error'],
    ['number|Engine: <b>hot</b>', 'notSelectable warn'],
  ]);
  log.enableLogListener(false);
  Log.info('after');
  log.enableLogListener(true);
  log.remove();
  Log.info('gone');
  expect(log.getLogItems()).toHaveLength(2);
});

test('with tags, only their messages are taken', () => {
  const log = buildLog();
  log.setTags(['LogStorage', 'CommandManager']);
  log.info('yes', 'LogStorage');
  log.info('no', 'BluetoothLE');
  log.info('nor this');
  expect(messages(log)).toEqual(['yes']);
  log.clear();
  expect(log.jq('rows').children()).toHaveLength(0);
});

test.each([
  { max: 40, left: 20 },
  { max: 11, left: 5 },
  { max: 1, left: 0 },
])('at $max messages the newer $left stay', ({ max, left }) => {
  const log = buildLog(`data-max-log-size="${max}"`);
  fill(log, max - 1);
  expect(messages(log)).toHaveLength(max - 1);
  log.info('last');
  expect(messages(log)).toHaveLength(left);
  if (left) expect(messages(log).slice(0, 2)).toEqual(['last', String(max - 1)]);
});

test('a lower maximum counts from the next message on; none lets all stay', () => {
  const log = buildLog();
  fill(log, 30);
  log.setMaxLogSize(10);
  expect(messages(log)).toHaveLength(30);
  log.info('next');
  expect(messages(log)).toHaveLength(7);
  log.setMaxLogSize(0);
  fill(log, 30);
  expect(messages(log)).toHaveLength(37);
});
