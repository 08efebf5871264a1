import type { IUIControl } from '#core/ui/common/IUIControl';

export interface LogItem {
  message: string;
  /** One of the levels of `Log`. */
  level: number;
  time: Date;
  /** Who sent it. */
  tag?: string;
}

/** Shows messages of the log, the newest first. */
export interface ILogControl extends IUIControl {
  /** Follows the application's log, or no longer. */
  enableLogListener(isEnabled: boolean): void;
  getLogItems(): readonly LogItem[];
  getMaxLogSize(): number;
  /** At so many messages the older half goes; with 0 all stay. */
  setMaxLogSize(size: number): void;
  getTags(): readonly string[] | undefined;
  /** From now on only messages with one of these tags are taken. */
  setTags(tags: readonly string[] | null | undefined): void;
  warn(message: unknown, tag?: string): void;
  error(message: unknown, tag?: string): void;
  info(message: unknown, tag?: string): void;
  trace(message: unknown, tag?: string): void;
  clear(): void;
}
