import { WatchHelper } from '#core/helpers/WatchHelper';
import type { IAccEvent } from '#core/self_tracking/v1/AccEvent';
import { AccEventCollector } from '#core/self_tracking/v1/AccEventCollector';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import { setOptions } from '#core/ui/common/optionSets';
import type { LogStorageControl } from '#core/ui/devices/pod/LogStorageControl';
import type { LogControl } from '#core/ui/log/LogControl';

const LOG_SIZE = 10;

/** Shows when the phone feels an event, what it logs, and what waits to be sent. */
export class AccEventsControl extends BaseUIControl {
  static {
    Classes.createClass(AccEventsControl, 'core.ui.self_tracking.v1.AccEventsControl');
    setOptions(AccEventsControl, { default: { skin: 'v1AccEventsControl' } });
  }

  private m_collector!: AccEventCollector;
  private m_isStarted = false;
  /** The one that is being recorded. */
  private m_event?: IAccEvent;

  override onCreated(): void {
    super.onCreated();
    this.m_collector = appDomain.app.getAccEventCollector();
    this.ui<LogStorageControl>('accEventsLogStorageControl')!.setLogStorage(this.m_collector.getLogStorage());
    const log = this.ui<LogControl>('logControl')!;
    log.enableLogListener(true);
    log.setTags([AccEventCollector.TAG, 'LogStorage', this.shortClassName]);
    log.setMaxLogSize(LOG_SIZE);
  }

  start(): void {
    if (this.m_isStarted) return;
    this.m_isStarted = true;
    this.m_collector.addAccEventCB(this.onEvent);
    this.m_collector.start();
  }

  finish(): void {
    if (!this.m_isStarted) return;
    this.m_isStarted = false;
    this.m_collector.removeAccEventCB(this.onEvent);
    this.m_collector.finish();
  }

  override remove(): void {
    this.finish();
    super.remove();
  }

  private readonly onEvent = (event: IAccEvent): void => {
    this.m_event = event;
    WatchHelper.addWatch('getIsFinished', event, this.refresh);
    this.refresh();
  };

  private readonly refresh = (): void => {
    if (this.m_event?.getIsFinished()) {
      WatchHelper.removeWatch('getIsFinished', this.m_event, this.refresh);
      this.m_event = undefined;
    }
    this.jq('eventIndicator').attr('data-mode', this.m_event ? 'event' : 'idle');
    this.jq('eventInfoLabel').text(this.m_event?.toShortString() ?? '');
  };
}

export type IAccEventsControl = AccEventsControl;
