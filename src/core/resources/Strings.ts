import { Deferred, follow, type Outcome, rejected, resolved, settled } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { loadModule } from '#core/system/loadModule';

/** A text, a list of texts, or an operation that makes a text of the arguments given to `Strings.get`. */
type StringEntry = string | readonly string[] | ((...args: never[]) => unknown);

export type StringTable = Readonly<Record<string, StringEntry | null | undefined>>;

type SameKind<Entry> = Entry extends string ? string : { readonly [Place in keyof Entry]: string };

/** A table in another language: a text for every text, and as many in each list. */
export type Translated<Table> = { readonly [Id in keyof Table]: SameKind<Table[Id]> };

/** The operations of a table, by id. */
export type FormatsOf<Table> = {
  [Id in keyof Table as Table[Id] extends (...args: never[]) => unknown ? Id : never]: Table[Id];
};

type ArgumentsOf<Format> = Format extends (...args: infer Arguments) => unknown ? Arguments : never;

/** All operations that make a text, with what they take. Each table adds its own. */
// biome-ignore lint/suspicious/noEmptyInterface: the tables fill it
export interface Formats {}

/** Says what `Strings.get` answers for an id without a text; without it the empty text. */
interface StringOptions {
  nullIfNotFound?: boolean;
  idIfNotFound?: boolean;
}

declare module '#core/system/appDomain' {
  interface AppDomain {
    /** The default texts, and the formats that are the same in every language. */
    strings?: StringTable;
    /** The table of a locale ("strings_en_us"), put here by its module. */
    [locale: `strings_${string}`]: StringTable | undefined;
  }
}

const DEFAULT_LOCALE = 'en_us';

/** Only what the table itself holds counts: an id may come from a server and read "constructor". */
const find = (table: StringTable | undefined, id: string): StringEntry | null | undefined =>
  table && Object.hasOwn(table, id) ? table[id] : undefined;

/** The application's texts by id, in the language of the current locale. */
export class Strings {
  static {
    Classes.createClass(Strings, 'core.resources.Strings');
  }

  private static s_locale = '';
  private static readonly s_tables = new Map<string, StringTable>();

  /**
   * The text of an id. Entries that are operations take the arguments after the id; where nothing is
   * found, the first of them may be `StringOptions`.
   */
  static get<Id extends keyof Formats>(id: Id, ...args: ArgumentsOf<Formats[Id]>): string;
  static get<T = string, Id extends string = string>(
    id: Id extends keyof Formats ? never : Id,
    ...args: unknown[]
  ): T;
  static get<T>(id: string, ...args: unknown[]): T {
    const entry = find(Strings.s_tables.get(Strings.s_locale), id) ?? find(appDomain.strings, id);
    const value = typeof entry === 'function' ? entry(...(args as never[])) : entry;
    return (value ?? Strings.getMissing(id, args[0] as StringOptions | undefined)) as T;
  }

  /**
   * The user's word for what a server names, such as a sensor; empty where no table has one. A server's name
   * may read like that of a format, which is no word.
   */
  static getWord(name: string): string {
    const entry = find(Strings.s_tables.get(Strings.s_locale), name) ?? find(appDomain.strings, name);
    return typeof entry === 'string' && !/\{\w+\}/.test(entry) ? entry : '';
  }

  /** The id of the current locale, such as "en_us". */
  static getLocale(): string {
    return Strings.s_locale;
  }

  /**
   * Changes to a locale at once; its texts are there when the outcome is resolved. Where they can't be had,
   * those of the default locale are better than none.
   */
  static setLocale(locale: string): Outcome<[], []> {
    const id = locale.toLowerCase().replace('-', '_');
    Strings.s_locale = id;
    if (Strings.s_tables.has(id)) return resolved();
    const changed = new Deferred<[], []>();
    Strings.loadLocale(id)
      .done(() => changed.resolve())
      .fail(() => {
        if (id === DEFAULT_LOCALE) changed.reject();
        else if (Strings.s_locale === id) follow(Strings.setLocale(DEFAULT_LOCALE), changed);
        else changed.resolve();
      });
    return changed.promise();
  }

  private static loadLocale(id: string): Outcome<[], []> {
    const variant = appDomain.appName;
    return Strings.loadStrings(id, variant).then(() => {
      const table = appDomain[`strings_${id}`];
      if (!table) return rejected();
      const ofVariant = variant && {
        ...appDomain[`strings_${variant}`],
        ...appDomain[`strings_${id}_${variant}`],
      };
      Strings.s_tables.set(id, { ...table, ...ofVariant });
    });
  }

  /** Loads a locale's table and, for a variant of the application, the two that may add to it. */
  static loadStrings(locale: string, variant?: string): Outcome<[], []> {
    if (appDomain[`strings_${locale}`]) return resolved();
    const directory = locale.replace(/_..$/, (country) => country.toUpperCase());
    const loaded = load(`strings_${locale}`, `res/locale/${directory}/strings`);
    if (!variant) return loaded;
    const ofLocale = load(`strings_${locale}`, `res/locale/${directory}/strings_${directory}_${variant}`);
    const ofVariant = load(`strings_${variant}`, `res/locale/strings_${variant}`);
    return settled(ofLocale)
      .then(() => settled(ofVariant))
      .then(() => loaded);
  }

  private static getMissing(id: string, options?: StringOptions | null): string | null {
    if (options?.nullIfNotFound) return null;
    return options?.idIfNotFound ? id : '';
  }
}

function load(moduleId: string, url: string): Outcome<[], []> {
  const loaded = new Deferred<[], []>();
  loadModule(
    moduleId,
    url,
    () => loaded.resolve(),
    () => loaded.reject(),
  );
  return loaded.promise();
}
