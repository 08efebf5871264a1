import $ from 'jquery';

declare global {
  interface JQuery {
    hvAttr(name: string, kind?: 'string'): string;
    hvAttr(name: string, kind: string): string | null;
  }
}

/** An attribute of the first element as text, empty when it is missing; other kinds are not read. */
export function hvAttr(this: JQuery, name: string, kind = 'string'): string | null {
  return kind === 'string' ? (this.attr(name) ?? '') : null;
}

Object.assign($.fn, { hvAttr });
