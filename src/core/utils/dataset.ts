import $ from 'jquery';

declare global {
  interface JQuery {
    dataset(): Record<string, string | false>;
    dataset(name: string): string | undefined;
    dataset(name: string, value: unknown): this;
    dataset(values: object): this;
    removeDataset(names: string[] | object): this;
  }
}

const toKey = (name: string): string =>
  name.replace(/-([a-z])/gi, (_, letter: string) => letter.toUpperCase());

/**
 * Reads an element's `data-` attributes as the option record that a control takes (the text "false" as
 * the value), or writes them.
 */
export function dataset(this: JQuery, ...args: unknown[]): unknown {
  const [first, value] = args;
  if (args.length === 0 || first === undefined) {
    const options: Record<string, string | false> = {};
    for (const name of this[0]?.getAttributeNames() ?? []) {
      if (!name.startsWith('data-')) continue;
      const text = this[0].getAttribute(name)!;
      options[toKey(name.slice(5))] = text === 'false' ? false : text;
    }
    return options;
  }
  if (typeof first === 'string') {
    return args.length > 1 ? this.attr(`data-${first}`, String(value)) : this.attr(`data-${first}`);
  }
  if (typeof first === 'object' && first !== null) {
    for (const [key, one] of Object.entries(first)) this.attr(`data-${key}`, String(one));
    return this;
  }
  throw new Error(`dataset: invalid argument ${first}`);
}

/** Takes `data-` attributes away: those named in a list, or by the keys of a record. */
export function removeDataset(this: JQuery, names: string[] | object): JQuery {
  for (const name of Array.isArray(names) ? names : Object.keys(names)) this.removeAttr(`data-${name}`);
  return this;
}

Object.assign($.fn, { dataset, removeDataset });
