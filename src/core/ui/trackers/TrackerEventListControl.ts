import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import type { IEventLog } from '#core/trackers/log/IEventLog';
import { setOptions } from '#core/ui/common/optionSets';
import { toSeconds } from '#core/utils/toSeconds';
import { now } from '#platform/clock';
import { getIconCss, TrackerListControl } from './TrackerListControl';

const DAY = 24 * 60 * 60;

/** What happened to a tracker lately, the newest first. What a tap on an event does is up to the page. */
export class TrackerEventListControl extends TrackerListControl<IEventLog> {
  static {
    Classes.createClass(TrackerEventListControl, 'core.ui.TrackerEventListControl');
    setOptions(TrackerEventListControl, { default: { css: 'halvern-EventList' } });
  }

  protected override m_getKey = (event: IEventLog) => event.getTime();

  override onCreated(): void {
    super.onCreated();
    this.getList().setRenderer(renderEvent);
  }

  /** The events of the last so many seconds. */
  override load(span = DAY): Outcome<[readonly IEventLog[]], RequestFailure> {
    // The server has told its time in whole seconds, which were over when its answer came.
    const end = toSeconds(now()) + 2;
    const events = appDomain.app.getEventLogManager().load(this.getTracker()!, end - span, end);
    return this.showLater(events, (loaded) => loaded);
  }
}

function renderEvent(event: IEventLog, $row: JQuery): void {
  const seconds = event.getTime();
  const write = (formatId: string) => (seconds ? Strings.get(formatId, new Date(seconds * 1000)) : '');
  $row.find('#icon').attr('class', getIconCss(event.getCodeNameIcons() ?? event.getTypeIcons()));
  $row.find('#name').text(event.getName());
  $row.find('#date').text(write('DATE_FORMAT'));
  $row.find('#time').text(write('TIME_FORMAT_SHORT'));
}

export type ITrackerEventListControl = TrackerEventListControl;
