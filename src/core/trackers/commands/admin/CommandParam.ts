import { Classes } from '#core/system/Classes';
import { CommandParam as UserCommandParam } from '#core/trackers/commands/user/CommandParam';
import type { CommandParamEntry as UserCommandParamEntry } from '#core/trackers/commands/user/ICommandParam';

/** A parameter in the server's list of commands. Its name is that of the field that carries the value. */
export interface CommandParamEntry extends UserCommandParamEntry {
  codename?: string;
  defaultvalue?: string;
  length?: string;
  /** Empty for the usual one. */
  regexp?: string;
  regexhint?: string;
}

/** A parameter whose value has to match a pattern. */
export class CommandParam extends UserCommandParam {
  static {
    Classes.createClass(CommandParam, 'core.trackers.commands.admin.CommandParam');
  }

  static readonly DEFAULT_REGEXP = '^([a-zA-Z0-9]{1,32})$';

  private m_entry?: CommandParamEntry;
  private m_regexp?: RegExp;
  private m_isValid = false;

  /** With what a form may begin; the value does not. */
  getDefaultValue(): string | undefined {
    return this.m_entry?.defaultvalue;
  }

  getLength(): string | undefined {
    return this.m_entry?.length;
  }

  getRegexp(): RegExp | undefined {
    return this.m_regexp;
  }

  /** The pattern in words. */
  getRegexpHint(): string | undefined {
    return this.m_entry?.regexhint;
  }

  isValid(): boolean {
    return this.m_isValid;
  }

  override setValue(value: string | number | undefined): void {
    super.setValue(value);
    this.m_isValid = this.m_regexp?.test(String(value ?? '')) ?? false;
  }

  override loadFromData(entry: CommandParamEntry): void {
    super.loadFromData({ name: entry.name, username: entry.codename });
    this.m_entry = entry;
    this.m_regexp = readPattern(entry.regexp || CommandParam.DEFAULT_REGEXP);
  }
}

/** Nothing matches a pattern that is none. */
function readPattern(text: string): RegExp | undefined {
  try {
    return new RegExp(text);
  } catch {
    return undefined;
  }
}

export type ICommandParam = CommandParam;
