import { Log, type LogListener, writeLine } from '#core/debug/Log';
import { Strings } from '#core/resources/Strings';

const LOG_MAX_ROWS_COUNT = 400;

type Row = Parameters<LogListener>;

/** The latest rows of the application's log, for a report. */
export class LogRing {
  private m_rows: Row[] = [];

  constructor() {
    Log.addCBListener((...row) => {
      // Half of them at once, so that not every row moves all others.
      if (this.m_rows.length > LOG_MAX_ROWS_COUNT) this.m_rows.splice(0, this.m_rows.length >> 1);
      this.m_rows.push(row);
    });
  }

  getText(): string {
    return this.m_rows.map(toText).join('');
  }

  erase(): void {
    this.m_rows = [];
  }
}

const toText = ([message, level, tag, time]: Row): string =>
  `${Strings.get('TIME_FORMAT', new Date(time))}: ${writeLine(message, level, tag)}\r\n`;
