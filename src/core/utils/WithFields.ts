import { type AnyClass, Classes } from '#core/system/Classes';

/** For a field "message": `getMessage()`, and with the setter "set" `setMessage(text)`. */
export type Fields<F, Setter extends string> = {
  [K in keyof F & string as `get${Capitalize<K>}`]: () => F[K];
} & {
  [K in keyof F & string as `${Setter}${Capitalize<K>}`]: (value: F[K]) => void;
};

/** Gives a class fields that are read and written one by one, so that each can be watched. */
export function WithFields<B extends AnyClass, F extends object, const Setter extends string>(
  Base: B,
  fields: F,
  setter: Setter,
) {
  const nameOf = (prefix: string, field: string) => prefix + field[0].toUpperCase() + field.slice(1);

  abstract class Fielded extends Base {
    static {
      Classes.createClass(Fielded);
    }

    protected m_fields = { ...fields };

    /** Each field is set by its own operation, of which its watchers hear. */
    setFields(values: Partial<F>): void {
      const setters = this as unknown as Record<string, (value: unknown) => void>;
      for (const [field, value] of Object.entries(values)) setters[nameOf(setter, field)](value);
    }
  }
  for (const field of Object.keys(fields) as (keyof F & string)[]) {
    Object.assign(Fielded.prototype, {
      [nameOf('get', field)](this: Fielded) {
        return this.m_fields[field];
      },
      [nameOf(setter, field)](this: Fielded, value: F[typeof field]) {
        this.m_fields[field] = value;
      },
    });
  }
  return Fielded as typeof Fielded & AnyClass<Fields<F, Setter>>;
}
