import { tell } from '#core/base/tell';
import { Classes } from '#core/system/Classes';
import { format } from '#core/utils/format';
import { now } from '#platform/clock';
import { Debug } from './Debug';

export type LogListener = (message: unknown, level: number, tag: string | undefined, time: number) => void;

/** A log whose lines all carry the same tag. */
export type TaggedLogger = Record<'error' | 'warn' | 'info' | 'trace', (message: unknown) => void>;

/** The levelled log: a message passes when its level is at most the current one. */
export class Log {
  static {
    Classes.createClass(Log, 'core.debug.Log');
  }

  static readonly LEVEL_ERROR = 1;
  static readonly LEVEL_WARN = 2;
  static readonly LEVEL_INFO = 4;
  static readonly LEVEL_TRACE = 8;
  static readonly LEVEL_STR: Record<number, string> = { 1: 'error', 2: 'warn', 4: 'info', 8: 'trace' };
  static readonly CONSOLE_TEMPLATE = '{level}: {message}';
  static readonly CONSOLE_TEMPLATE_WITH_TAG = '{tag}:{level}: {message}';
  static readonly TAG = 'Log';

  private static s_level: number = Log.LEVEL_TRACE;
  private static s_listeners: LogListener[] = [];

  static setLevel(level: number): void {
    Log.s_level = level;
  }

  static error(message: unknown, tag?: string): void {
    Log.fire(message, Log.LEVEL_ERROR, tag);
  }

  static warn(message: unknown, tag?: string): void {
    Log.fire(message, Log.LEVEL_WARN, tag);
  }

  static info(message: unknown, tag?: string): void {
    Log.fire(message, Log.LEVEL_INFO, tag);
  }

  static trace(message: unknown, tag?: string): void {
    Log.fire(message, Log.LEVEL_TRACE, tag);
  }

  /** The JSON text of an object; empty for one that has none, such as one that refers to itself. */
  static getObjectInfo(object: unknown): string {
    if (!object) return String(object);
    try {
      return JSON.stringify(object) ?? '';
    } catch {
      return '';
    }
  }

  /** The object's own members, one level deep. */
  static getObjectInfoLite(object: object): string {
    return Object.entries(object)
      .map(([key, value]) => `${key}: ${value}`)
      .join(', ');
  }

  static addCBListener(listener: LogListener): void {
    Log.s_listeners.push(listener);
  }

  static removeCBListener(listener: LogListener): void {
    Log.s_listeners = Log.s_listeners.filter((one) => one !== listener);
  }

  static fire(message: unknown, level: number, tag?: string): void {
    if (level > Log.s_level) return;
    const time = now();
    Debug.log(writeLine(message, level, tag));
    for (const listener of Log.s_listeners) tell(listener, message, level, tag, time);
  }

  static createTaggedLogger(tag: string): TaggedLogger {
    return {
      error: (message) => Log.error(message, tag),
      warn: (message) => Log.warn(message, tag),
      info: (message) => Log.info(message, tag),
      trace: (message) => Log.trace(message, tag),
    };
  }
}

/** A line as the console shows it. */
export function writeLine(message: unknown, level: number, tag?: string): string {
  const template = tag ? Log.CONSOLE_TEMPLATE_WITH_TAG : Log.CONSOLE_TEMPLATE;
  return format(template, { tag, level: Log.LEVEL_STR[level], message: String(message) });
}
