import { Classes } from '#core/system/Classes';

/** Gives an item's key: a text or number that no other item of its list has. */
export type ItemHashFunc<T = unknown> = (item: T) => unknown;

interface Keyed {
  getId(): unknown;
  getName(): unknown;
  getImei(): unknown;
  id: unknown;
  name: unknown;
}

/** The keys by which a live view tells the items of its collection apart. */
export class HashFunc {
  static {
    Classes.createClass(HashFunc, 'core.utils.HashFunc');
  }

  /** Stands for the choice that a view makes at its first item, by `findHashFunc`. */
  static detectFn(item: unknown): unknown {
    return HashFunc.fdefaultFn(item);
  }

  static fdefaultFn(item: unknown): unknown {
    return item?.valueOf();
  }

  static fid(item: Pick<Keyed, 'getId'>): unknown {
    return item.getId();
  }

  static fidField(item: Pick<Keyed, 'id'>): unknown {
    return item.id;
  }

  static fname(item: Pick<Keyed, 'getName'>): unknown {
    return item.getName();
  }

  static fnameField(item: Pick<Keyed, 'name'>): unknown {
    return item.name;
  }

  static fimei(item: Pick<Keyed, 'getImei'>): unknown {
    return item.getImei();
  }

  static findHashFunc(item: unknown): ItemHashFunc {
    const { getId, id, getName, name, getImei } = Object(item) as Partial<Keyed>;
    if (getId) return HashFunc.fid as ItemHashFunc;
    if (id) return HashFunc.fidField as ItemHashFunc;
    if (getName) return HashFunc.fname as ItemHashFunc;
    if (name) return HashFunc.fnameField as ItemHashFunc;
    return (getImei ? HashFunc.fimei : HashFunc.fdefaultFn) as ItemHashFunc;
  }
}
