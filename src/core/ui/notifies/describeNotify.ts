import type { Outcome } from '#core/base/Deferred';
import type { IHashTableCollection } from '#core/collections/IHashTableCollection';
import type { INotify } from '#core/notifies/INotify';
import { NotifyTypes } from '#core/notifies/NotifyTypes';
import { Strings } from '#core/resources/Strings';
import { fill } from '#core/resources/templates';
import { appDomain } from '#core/system/appDomain';
import { writeSpeed } from './speeds';

type Condition = Pick<INotify, 'getType' | 'getSubType' | 'getValue' | 'getDuration'>;

interface NamedManager {
  checkLoaded(): Outcome<[]>;
  getCollection(): IHashTableCollection<{ getName(): string }>;
}

/** Whole minutes, as the user sets them; elsewhere rules are made with seconds. */
export const toMinutes = (seconds: number): number => Math.ceil(seconds / 60);

/** What a rule waits for, in words: "Faster than 130 km/h for 2 min". */
export function describeNotify(rule: Condition): string {
  const condition = describeCondition(rule);
  const minutes = toMinutes(rule.getDuration());
  return minutes ? fill('NOTIFY_DURATION', { condition, minutes }) : condition;
}

/** The same, however long it must last. */
export function describeCondition(rule: Condition): string {
  const [type, value] = [rule.getType(), describeValue(rule)];
  // Elsewhere rules can be made of types for which there is no sentence here.
  return fill(`NOTIFY_${type}_${rule.getSubType()}`, { value }) || Strings.get('NOTIFY_TYPE_VIEW', type);
}

/** Runs a job now, and again when the names of zones and places have come later. */
export function whenPlacesAreNamed(job: () => void): void {
  const { app } = appDomain;
  job();
  for (const manager of [app.getZoneManager!(), app.getPoiManager!()]) {
    if (manager.checkLoaded().state() !== 'pending') continue;
    // The first load may have failed.
    manager.load();
    manager.checkLoaded().done(job);
  }
}

function describeValue(rule: Condition): string {
  const { app } = appDomain;
  const [type, value] = [rule.getType(), rule.getValue() ?? ''];
  if (type === NotifyTypes.TYPE_SPEED) return writeSpeed(value);
  if (type === NotifyTypes.TYPE_ZONE) return findName(app.getZoneManager!(), value);
  if (type === NotifyTypes.TYPE_POI) return findName(app.getPoiManager!(), value);
  return value;
}

function findName(manager: NamedManager, id: string): string {
  const name = manager.getCollection().getItem(id)?.getName();
  const isLoaded = manager.checkLoaded().state() === 'resolved';
  return name ?? (isLoaded ? Strings.get('NOTIFY_NOWHERE') : '…');
}
