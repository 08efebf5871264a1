import type { ImageKind } from '#core/resources/IImageTileset';
import { Images } from '#core/resources/Images';
import { Strings } from '#core/resources/Strings';
import type { ISensorValue } from '#core/sensors/ISensorValue';
import { appDomain } from '#core/system/appDomain';
import type { ITracker } from '#core/trackers/ITracker';
import { LegendRenderer } from '#core/ui/renderers/LegendRenderer';
import { StringUtils } from '#core/utils/StringUtils';
import { getIconCss } from './TrackerListControl';

const getName = ({ desc }: ISensorValue): string => desc?.getName() ?? '';

/** The last values of those sensors of a tracker that are for the user's eyes, in the order of their names. */
export function findShownValues(tracker: ITracker): ISensorValue[] {
  const values = appDomain.app.getSensorManager().getLastTrackerSensorValues(tracker.getImei());
  return (values?.toArray() ?? [])
    .filter(({ legend }) => legend?.getVisible())
    .sort((a, b) => StringUtils.compareNoCase(getName(a), getName(b)));
}

/** Fills a row with a sensor: its icon, its name, its value, and when it was measured. */
export function renderSensor(
  value: ISensorValue,
  $row: JQuery,
  timeFormat: string,
  descId?: ImageKind,
): void {
  const name = getName(value);
  const time = value.deviceTime ? new Date(value.deviceTime) : undefined;
  $row.find('#icon').attr('class', getIconCss(Images.get(`Sensor${name}`) ?? undefined));
  $row.find('#name').text(Strings.getWord(name) || name);
  $row.find('#date').parent().prop('hidden', !time);
  $row.find('#date').text(Strings.get('DATE_FORMAT', time));
  $row.find('#time').text(Strings.get(timeFormat, time));
  // Without a reading the renderer leaves what is there: that of the last time.
  const $value = $row.find('#value').empty().removeAttr('style');
  LegendRenderer.render($value, value.legend, value.cur, descId && { imageDesc: { descId } });
}
