/*
 * Writes a log's activity and size into a panel's labels, and decides whether the log can be sent
 * by hand.
 */
import type { LS_States } from '#core/devices/pod/LS_States';
import { Strings } from '#core/resources/Strings';
import type { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { Button } from '#core/ui/common/Button';
import type { Label } from '#core/ui/common/Label';
import { formatLogSize } from './formatLogSize';
import { PHONE_ACTIVITIES, toPhoneActivity } from './PHONE_ACTIVITIES';

/** Shows on a panel with the template `logStorageControl` what a log does and holds. */
export function showLog(panel: BaseUIControl, state: LS_States, totalSize: number): void {
  const activity = toPhoneActivity(state);
  // The key is put together from the activity, so a new activity needs a string of its own.
  panel.ui<Label>('phoneActivityLabel')!.setText(Strings.get(`PHONE_ACTIVITY_${activity}`));
  panel.ui<Label>('phoneLogSizeLabel')!.setText(formatLogSize(totalSize));
  // Needs an idle storage and something to send: 0 bytes disable the button even when idle.
  panel.ui<Button>('uploadLogNowButton')!.setDisabled(activity !== PHONE_ACTIVITIES.IDLING || !totalSize);
}
