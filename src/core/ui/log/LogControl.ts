import { ApplicationEvent } from '#core/application/IApplication';
import { Collection } from '#core/collections/Collection';
import { changeAtOnce } from '#core/collections/changeAtOnce';
import { Log } from '#core/debug/Log';
import { Strings } from '#core/resources/Strings';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { BaseUIControl, type ControlOptions } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import { now } from '#platform/clock';

interface LogItem {
  message: string;
  /** One of the levels of `Log`. */
  level: number;
  time: Date;
  /** Who sent it. */
  tag?: string;
}

/** Shows the application's own log while it runs, or what is put into it. */
export class LogControl extends BaseUIControl {
  static {
    Classes.createClass(LogControl, 'core.ui.LogControl');
  }

  protected m_enableLogListener = false;
  protected m_maxLogSize = 0;
  protected m_tags?: readonly string[];

  private readonly m_logs = new Collection<LogItem>();
  private readonly m_onExit = () => this.clear();

  override construct(options?: ControlOptions): void {
    super.construct(options);
    this.setMaxLogSize(Number.parseInt(String(this.m_maxLogSize), 10) || 0);
  }

  override onCreated(): void {
    super.onCreated();
    const list = this.ui<List<LogItem>>('logList')!;
    list.setRenderer(renderItem);
    list.setDataProvider(this.m_logs);
    // The next user is not to read what the one before did.
    appDomain.app.on(ApplicationEvent.APP_EXIT, this.m_onExit);
  }

  override remove(): void {
    appDomain.app.off(ApplicationEvent.APP_EXIT, this.m_onExit);
    this.enableLogListener(false);
    super.remove();
  }

  /** Follows the application's log, or no longer. */
  enableLogListener(isEnabled: boolean): void {
    if (isEnabled === this.m_enableLogListener) return;
    this.m_enableLogListener = isEnabled;
    if (isEnabled) Log.addCBListener(this.onLogMessage);
    else Log.removeCBListener(this.onLogMessage);
  }

  getLogItems(): readonly LogItem[] {
    return this.m_logs.toArray();
  }

  getMaxLogSize(): number {
    return this.m_maxLogSize;
  }

  /** At so many messages the older half goes; with 0 all stay. */
  setMaxLogSize(size: number): void {
    this.m_maxLogSize = size;
    if (size) this.m_logs.onCBChange(this.checkSize);
    else this.m_logs.offCBChange(this.checkSize);
  }

  getTags(): readonly string[] | undefined {
    return this.m_tags;
  }

  /** From now on only messages with one of these tags are taken. */
  setTags(tags: readonly string[] | null | undefined): void {
    this.m_tags = tags ?? undefined;
  }

  warn(message: unknown, tag?: string): void {
    this.putMessage(message, Log.LEVEL_WARN, tag);
  }

  error(message: unknown, tag?: string): void {
    this.putMessage(message, Log.LEVEL_ERROR, tag);
  }

  info(message: unknown, tag?: string): void {
    this.putMessage(message, Log.LEVEL_INFO, tag);
  }

  trace(message: unknown, tag?: string): void {
    this.putMessage(message, Log.LEVEL_TRACE, tag);
  }

  clear(): void {
    this.m_logs.removeAllItems();
  }

  readonly onLogMessage = (message: unknown, level: number, tag?: string): void => {
    if (level in Log.LEVEL_STR) this.putMessage(message, level, tag);
  };

  /** Keeps the newer half of a full log. */
  readonly checkSize = (): void => {
    const size = this.m_logs.getLength();
    if (size < this.m_maxLogSize) return;
    changeAtOnce(this.m_logs, () => {
      for (let last = size - 1; last >= Math.floor(size / 2); last--) this.m_logs.removeItemAt(last);
    });
  };

  private putMessage(message: unknown, level: number, tag?: string): void {
    if (this.m_tags && !(tag && this.m_tags.includes(tag))) return;
    this.m_logs.addItemAt({ message: String(message), level, time: new Date(now()), tag }, 0);
  }
}

function renderItem({ message, level, time, tag }: LogItem, $row: JQuery): void {
  $row.iui()?.setState(`notSelectable ${Log.LEVEL_STR[level]}`);
  $row.find('#time').text(Strings.get('TIME_FORMAT', time));
  $row.find('#name').text(tag ? `${tag}: ${message}` : message);
}

export type ILogControl = LogControl;
