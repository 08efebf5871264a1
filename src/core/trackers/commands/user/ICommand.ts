import type { Outcome } from '#core/base/Deferred';
import type { RequestFailure } from '#core/net/RequestFailure';
import type { IImageTileset } from '#core/resources/IImageTileset';
import type { CommandParamEntry, ICommandParam } from './ICommandParam';

/** A command in the server's list. */
export interface CommandEntry {
  id: string;
  name?: string;
  codename?: string;
  priority?: string | number;
  description?: string;
  parameters?: { parameter?: CommandParamEntry | CommandParamEntry[] };
}

/** A command that the user can send to one of his trackers. */
export interface ICommand {
  getId(): string;
  getName(): string | undefined;
  getCodeName(): string | undefined;
  getParams(): ICommandParam[];
  /** Its place in the server's list. */
  getPriority(): number;
  getDescription(): string | undefined;
  getImei(): string;
  setImei(imei: string): void;
  getIcons(): IImageTileset | undefined;
  setIcons(icons: IImageTileset | undefined): void;
  send(): Outcome<unknown[], RequestFailure>;
  loadFromData(entry: CommandEntry): void;
}
