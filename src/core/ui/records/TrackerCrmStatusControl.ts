import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import type { Sensor } from '#core/sensors/crm/Sensor';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { tellFailure } from '#core/ui/common/tellFailure';
import { TrackerListControl } from '#core/ui/trackers/TrackerListControl';
import { shortenFractions } from '#core/utils/shortenFractions';

const TONES = new Map([
  ['OK', 'tone-good'],
  ['on', 'tone-good'],
  ['off', 'tone-bad'],
]);

/** What the account service has noted of the sensors of the selected vehicle. */
export class TrackerCrmStatusControl extends TrackerListControl<Sensor> {
  static {
    Classes.createClass(TrackerCrmStatusControl, 'core.ui.TrackerCrmStatusControl');
  }

  override onCreated(): void {
    super.onCreated();
    this.getList().setRenderer(renderSensor);
  }

  override load(): Outcome<[readonly Sensor[]], RequestFailure> {
    const request = appDomain.app.getSensorCrmManager().load(this.getTracker()!);
    return this.showLater(request, (sensors) => sensors);
  }

  protected override tellFailure(failure: RequestFailure): void {
    tellFailure(failure, { textId: 'SENSORS_LOAD_FAILED' });
  }
}

function renderSensor(sensor: Sensor, $row: JQuery): void {
  const value = sensor.getValue() ?? '';
  const offset = sensor.getIconOffset();
  const time = sensor.getTime();
  $row.find('#name').text(sensor.getName() ?? '');
  $row.find('#time').text(time ? Strings.get('DATE_FORMAT_FULL', new Date(time * 1000)) : '');
  $row
    .find('#value')
    .text(shortenFractions(value))
    .attr('class', `halvern-ListRow-Value halvern-Toned ${TONES.get(value) ?? ''}`);
  if (offset) $row.find('#icon').css('background-position', `${offset.x}px ${offset.y}px`);
}

export type ITrackerCrmStatusControl = TrackerCrmStatusControl;
