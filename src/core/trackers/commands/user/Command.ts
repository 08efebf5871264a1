import type { Outcome } from '#core/base/Deferred';
import { askInSession } from '#core/net/askInSession';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import type { IImageTileset } from '#core/resources/IImageTileset';
import { Classes } from '#core/system/Classes';
import { toList } from '#core/utils/toList';
import { CommandParam } from './CommandParam';
import type { CommandEntry, ICommand } from './ICommand';

/** A command that the user can send to one of his trackers. */
export class Command implements ICommand {
  static {
    Classes.createClass(Command, 'core.trackers.commands.user.Command');
  }

  private m_id = '';
  private m_name?: string;
  private m_codeName?: string;
  private m_priority = 0;
  private m_description?: string;
  private m_params: CommandParam[] = [];
  private m_imei = '';
  private m_icons?: IImageTileset;

  getId(): string {
    return this.m_id;
  }

  getName(): string | undefined {
    return this.m_name;
  }

  getCodeName(): string | undefined {
    return this.m_codeName;
  }

  getParams(): CommandParam[] {
    return this.m_params;
  }

  getPriority(): number {
    return this.m_priority;
  }

  getDescription(): string | undefined {
    return this.m_description;
  }

  getImei(): string {
    return this.m_imei;
  }

  setImei(imei: string): void {
    this.m_imei = imei;
  }

  getIcons(): IImageTileset | undefined {
    return this.m_icons;
  }

  setIcons(icons: IImageTileset | undefined): void {
    this.m_icons = icons;
  }

  send(): Outcome<unknown[], RequestFailure> {
    return askInSession(urls.USER_COMMAND_SEND_URL, { imei: this.m_imei, command: this.m_id });
  }

  clone(): Command {
    return Object.assign(new Command(), this);
  }

  toString(): string {
    return this.m_codeName ?? '';
  }

  loadFromData({ id, name, codename, priority = 0, description, parameters }: CommandEntry): void {
    this.m_id = id;
    this.m_name = name;
    this.m_codeName = codename;
    this.m_priority = Number(priority);
    this.m_description = description;
    this.m_params = toList(parameters?.parameter).map((entry) => {
      const param = new CommandParam();
      param.loadFromData(entry);
      return param;
    });
  }
}
