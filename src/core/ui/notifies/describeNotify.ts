import type { INotify } from '#core/notifies/INotify';
import { Strings } from '#core/resources/Strings';
import { fill } from '#core/resources/templates';
import { findKind } from './notifyKinds';
import { toMinutes } from './toMinutes';

type Condition = Pick<INotify, 'getType' | 'getSubType' | 'getValue' | 'getDuration'>;

/** What a rule waits for, in words: "Faster than 130 km/h for 2 min". */
export function describeNotify(rule: Condition): string {
  const condition = describeCondition(rule);
  const minutes = toMinutes(rule.getDuration());
  return minutes ? fill('NOTIFY_DURATION', { condition, minutes }) : condition;
}

/** The same, however long it must last. */
export function describeCondition(rule: Condition): string {
  const type = rule.getType();
  const value = findValue(rule) ?? explainMissingName(type);
  const sentence = value === undefined ? '' : fill(`NOTIFY_${type}_${rule.getSubType()}`, { value });
  // Elsewhere rules can be made of types for which there is no sentence here.
  return sentence || Strings.get('NOTIFY_TYPE_VIEW', type);
}

/** The notice of a rule to which its user gives no words: none as long as a name would be missing in it. */
export const writeNotice = (rule: Condition): string =>
  findValue(rule) === undefined ? '' : describeNotify(rule);

/** Nothing where it is a place whose name is not to be had. */
function findValue(rule: Condition): string | undefined {
  const value = rule.getValue() ?? '';
  const { describe, getPlaces } = findKind(rule.getType());
  if (getPlaces) return getPlaces().getCollection().getItem(value)?.getName();
  return describe ? describe(value) : value;
}

/** Whoever has no places in his tariff any more can't be told whether this one is still there. */
function explainMissingName(type: number | null): string | undefined {
  const places = findKind(type).getPlaces!();
  if (!places.getIsOffered()) return undefined;
  return places.checkLoaded().state() === 'resolved' ? Strings.get('NOTIFY_NOWHERE') : '…';
}
