import { Classes } from '#core/system/Classes';

type Members = Record<string, unknown>;

/** Helpers for replies. */
export class JsonUtils {
  static {
    Classes.createClass(JsonUtils, 'core.utils.JsonUtils');
  }

  /**
   * Makes the member at a path ("trackers.tracker") a list, in place: a reply has none, one or several of
   * an element, and only several are a list already.
   */
  static makeArray(value: unknown, path: string): void {
    const names = path.split('.');
    const last = names.pop()!;
    const owner = names.reduce<unknown>((node, name) => (node as Members | undefined)?.[name], value);
    if (!owner || typeof owner !== 'object') return;
    const members = owner as Members;
    const member = members[last];
    if (!Array.isArray(member)) members[last] = member ? [member] : [];
  }
}
