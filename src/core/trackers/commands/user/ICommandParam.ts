import type { CommandParamTypes } from './CommandParamTypes';

/** A parameter in the server's list of commands. */
export interface CommandParamEntry {
  name?: string;
  username?: string;
  type?: CommandParamTypes;
}

export interface ICommandParam {
  getId(): string | undefined;
  /** The name that the user reads. */
  getName(): string | undefined;
  getType(): CommandParamTypes | undefined;
  getValue(): string | number | undefined;
  setValue(value: string | number | undefined): void;
  loadFromData(entry: CommandParamEntry): void;
}
