import type { Outcome } from '#core/base/Deferred';
import { hvAjax } from '#core/net/hvAjax';
import type { RequestFailure } from '#core/net/RequestFailure';
import { urls } from '#core/net/urls';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { Command as UserCommand } from '#core/trackers/commands/user/Command';
import type { CommandEntry as UserCommandEntry } from '#core/trackers/commands/user/ICommand';
import { type Listed, toList } from '#core/utils/toList';
import { CommandParam, type CommandParamEntry } from './CommandParam';

export interface CommandEntry extends Omit<UserCommandEntry, 'parameters'> {
  parameters?: { parameter?: Listed<CommandParamEntry> };
}

/** A command that an administrator can send to a tracker, with values. */
export class Command extends UserCommand {
  static {
    Classes.createClass(Command, 'core.trackers.commands.admin.Command');
  }

  private m_values: CommandParam[] = [];

  override getParams(): CommandParam[] {
    return this.m_values;
  }

  /** Whether each parameter has a value that matches. */
  isValid(): boolean {
    return this.m_values.every((param) => param.isValid());
  }

  override send(): Outcome<unknown[], RequestFailure> {
    const data = {
      ...Object.fromEntries(this.m_values.map((param) => [param.getId(), param.getValue()])),
      // They stand last, so that no parameter can replace them.
      sessionid: appDomain.app.getUser().getSessionId(),
      imei: this.getImei(),
      commandid: this.getId(),
    };
    return hvAjax(urls.ADMIN_COMMAND_SEND_URL, { data });
  }

  override loadFromData({ parameters, ...entry }: CommandEntry): void {
    super.loadFromData(entry);
    // The code is the command's own.
    const entries = toList(parameters?.parameter).filter(({ codename }) => codename !== 'code');
    this.m_values = entries.map((one) => {
      const param = new CommandParam();
      param.loadFromData(one);
      return param;
    });
  }
}

export type ICommand = Command;
