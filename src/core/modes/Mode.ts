import { Classes } from '#core/system/Classes';
import type { Listed } from '#core/utils/toList';
import { withGetters } from '#core/utils/withGetters';

interface ModeEntry {
  /** On for exactly "True". */
  active?: string;
  codename: string;
  name?: string;
}

export interface ModesReply {
  modes?: { mode?: Listed<ModeEntry> } | '';
}

const NOTHING: Partial<ModeEntry> = {};

/** Something that the user can switch on and off for a vehicle's contract. */
export class Mode extends withGetters(NOTHING, { getCodeName: 'codename', getName: 'name' }) {
  static {
    Classes.createClass(Mode, 'core.modes.Mode');
  }

  getActive(): boolean {
    return this.m_entry.active === 'True';
  }

  loadFromData(entry: ModeEntry): void {
    this.m_entry = entry;
  }
}

export type IMode = Mode;
