import { beforeEach, expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import type { INotifyManager } from '#core/notifies/INotifyManager';
import { NotifyTypes } from '#core/notifies/NotifyTypes';
import { DayUtils } from '#core/utils/DayUtils';
import { signIn, startApplication } from '#products/corvane/application/running.fixture';

const { app, service } = await startApplication({}, ['places']);
let manager: INotifyManager;

const getRules = () => manager.getCollection().toArray();

async function readStored() {
  const { rules, accounts } = await commands.readWorld(service);
  return rules[accounts['anna.berg'].accountId];
}

beforeEach(async () => {
  app.changeUser();
  await signIn('anna.berg');
  manager = app.getNotifyManager!();
  await manager.load();
});

test('a rule is made, changed and deleted, and the server keeps up', async () => {
  const [imei] = app.getUser().getTrackersImei();
  const editor = manager.createNotify(NotifyTypes.TYPE_IDLING).createEditor();
  editor.setTrackersImei([imei]);
  editor.setDuration(600);
  editor.setPushEnabled(true);
  await editor.commit();
  const rule = editor.getDataModel();
  expect(getRules().at(-1)).toBe(rule);

  const change = rule.createEditor();
  change.setDays(DayUtils.parseFromFlags(0x60));
  change.setStartTime(510);
  change.setFinishTime(1080);
  change.setMessage('Turn the engine off');
  change.setType(NotifyTypes.TYPE_SPEED);
  await change.commit();
  expect(rule.getType()).toBe(NotifyTypes.TYPE_IDLING);
  expect((await readStored()).at(-1)).toMatchObject({
    type: NotifyTypes.TYPE_IDLING,
    value: '0',
    vehicles: [imei],
    duration: 600,
    days: 0x60,
    hours: { start: 8.5 * 3600, finish: 18 * 3600 },
    notice: { byPush: true, message: 'Turn the engine off' },
  });
  await manager.deleteNotify(rule);
  expect([getRules().includes(rule), (await readStored()).length]).toEqual([false, 2]);
});

test('a rule that is saved as it was opened stays the same', async () => {
  const before = await readStored();
  for (const rule of getRules()) await rule.createEditor().commit();
  expect(await readStored()).toEqual(before);
});

test('what the server does not name any more is not set', async () => {
  const rule = getRules()[1];
  expect([rule.getStartTime(), rule.getFinishTime(), rule.getDays()!.length]).toEqual([510, 1080, 5]);
  rule.loadFromData({ id: rule.getId(), type: '2', subtype: '1', value: '4102' });
  expect([rule.getStartTime(), rule.getDays(), rule.getTrackersImei()]).toEqual([null, null, []]);
  expect([rule.getEmailEnabled(), rule.getEmailValue(), rule.getMessage()]).toEqual([false, '', '']);
});
