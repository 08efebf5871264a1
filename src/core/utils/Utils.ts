import { Classes } from '#core/system/Classes';

type Members = Record<string, unknown>;

type MemberCopy = (key: string, source: Members, target: Members) => void;

const ENTITIES: Record<string, string> = {
  '&': '&amp;',
  "'": '&apos;',
  '"': '&quot;',
  '<': '&lt;',
  '>': '&gt;',
  '?': '&#x3F;',
};

const setMember: MemberCopy = (key, source, target) => {
  target[key] = source[key];
};

/** Copying of members, constants by name, and escaping for XML. */
export class Utils {
  static {
    Classes.createClass(Utils, 'core.utils.Utils');
  }

  /** Copies every member, inherited ones too; `memberCopy` may do it in its own way. */
  static copyTo(source: object, target: object, memberCopy: MemberCopy = setMember): void {
    for (const key in source) memberCopy(key, source as Members, target as Members);
  }

  /** Copies a table of settings member by member into the table of the same name. */
  static constsMemberCopyCallback(key: string, source: Members, target: Members): void {
    Utils.copyTo(source[key] as object, target[key] as object, Utils.singleConstMemberCopyCallback);
  }

  /** Copies a value, or what a function answers; a missing one takes the target's member away. */
  static singleConstMemberCopyCallback(key: string, source: Members, target: Members): void {
    const member = source[key];
    const value = typeof member === 'function' ? member() : member;
    if (value === undefined || value === null) delete target[key];
    else target[key] = value;
  }

  static getConsts<C extends object, K extends keyof C>(constants: C, ids: readonly K[]): C[K][] {
    return ids.map((id) => constants[id]);
  }

  static escapeXml(text: string): string {
    return text.replace(/[&'"<>?]/g, (character) => ENTITIES[character]);
  }
}
