import { Classes } from '#core/system/Classes';
import type { CommandParamTypes } from './CommandParamTypes';
import type { CommandParamEntry, ICommandParam } from './ICommandParam';

/** One parameter of a command, and the value that the user gives it. */
export class CommandParam implements ICommandParam {
  static {
    Classes.createClass(CommandParam, 'core.trackers.commands.user.CommandParam');
  }

  protected m_id?: string;
  protected m_name?: string;
  protected m_type?: CommandParamTypes;
  protected m_value?: string | number;

  getId(): string | undefined {
    return this.m_id;
  }

  getName(): string | undefined {
    return this.m_name;
  }

  getType(): CommandParamTypes | undefined {
    return this.m_type;
  }

  getValue(): string | number | undefined {
    return this.m_value;
  }

  setValue(value: string | number | undefined): void {
    this.m_value = value;
  }

  /** The value stays. */
  loadFromData({ name, username, type }: CommandParamEntry): void {
    this.m_id = name;
    this.m_name = username;
    this.m_type = type;
  }
}
