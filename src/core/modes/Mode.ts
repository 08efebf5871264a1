import { Classes } from '#core/system/Classes';
import type { Listed } from '#core/utils/toList';

export interface ModeEntry {
  /** On for exactly "True". */
  active?: string;
  codename: string;
  name?: string;
}

export interface ModesReply {
  modes?: { mode?: Listed<ModeEntry> } | '';
}

/** Something that the user can switch on and off for a vehicle's contract. */
export class Mode {
  static {
    Classes.createClass(Mode, 'core.modes.Mode');
  }

  private m_active?: boolean;
  private m_codeName?: string;
  private m_name?: string;

  getActive(): boolean | undefined {
    return this.m_active;
  }

  getCodeName(): string | undefined {
    return this.m_codeName;
  }

  getName(): string | undefined {
    return this.m_name;
  }

  loadFromData({ active, codename, name }: ModeEntry): void {
    this.m_active = active === 'True';
    this.m_codeName = codename;
    this.m_name = name;
  }
}

export type IMode = Mode;
