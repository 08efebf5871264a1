import { randomUUID } from 'node:crypto';
import { Refusal, reject } from './Refusal';
import { type Account, lookUp, type Session, type Vehicle, type Visit, type World } from './world/World';
import { type Data, findTexts, type Tree } from './xml';

/** What a client has asked for. */
export interface Asked {
  method: string;
  /** The address without the host and the query; the method of a transaction stands at its end. */
  path: string;
  /** The parameters of the address, of a posted form and of a transaction. */
  fields: Record<string, string>;
  /** A posted text that is no form. */
  body: string;
  /** The posted XML; of a transaction its parameters. */
  xml: Tree;
  /** The client's network address. */
  from: string;
}

/** The answer of a page: a record, written as XML or JSON as the client asked, or content of its own. */
export type Answer = Data | Content;

/** An answer that goes out as it is. */
export class Content {
  constructor(
    readonly type: string,
    readonly body: string | Buffer,
    readonly status = 200,
  ) {}
}

/** A page that a person reads; the body is markup. */
export const writePage = (title: string, body: string): Content =>
  new Content(
    'text/html; charset=utf-8',
    `<!doctype html><meta name="viewport" content="width=device-width"><title>${title}</title><h1>${title}</h1>${body}`,
  );

/** The pages of the service by method and path; `accounts/` stands for every account server. */
export type Pages = Record<string, (context: Context) => Answer>;

const SESSION_EXPIRED = 100201;

/** The key that clients of this service name themselves with. */
export const APP_KEY = '5d0c41b7e92a';

/** The key with which they ask for addresses. */
export const MAP_KEY = 'demo_1f08c2d6';

/** What the service works with, whoever asks. */
export interface Surroundings {
  world: World;
  now: () => number;
  /** Sends a person an e-mail, or a text message to his telephone. */
  deliver: (to: string, text: string) => void;
}

export const readFlag = (text: string, name: string): boolean =>
  text === 'true' || (text !== 'false' && reject(`${name} is neither true nor false`));

/** One request as a page sees it: the world, the time, what was asked, and who asks. */
export class Context {
  readonly world: World;
  /** In milliseconds. */
  readonly now: number;
  readonly deliver: Surroundings['deliver'];

  constructor(
    { world, now, deliver }: Surroundings,
    /** Where the client reaches the service, without a "/" at the end. */
    readonly origin: string,
    readonly asked: Asked,
    /** The account server that was asked, if it was one. */
    readonly endPoint?: string,
  ) {
    this.world = world;
    this.now = now();
    this.deliver = deliver;
  }

  get seconds(): number {
    return Math.floor(this.now / 1000);
  }

  /** Whether the client wants JSON, or writes it, or the page has no other form; XML is what it gets otherwise. */
  get isJson(): boolean {
    const { path, body, fields } = this.asked;
    const { o: form = path.endsWith('.json') || body.startsWith('{') ? 'json' : 'xml' } = fields;
    return form === 'json' || (form !== 'xml' && reject('o is neither xml nor json'));
  }

  has(name: string): boolean {
    return this.asked.fields[name] !== undefined;
  }

  /** A field that must be there; it may be empty. */
  text(name: string): string {
    return this.asked.fields[name] ?? reject(`no ${name}`);
  }

  flag(name: string): boolean {
    return readFlag(this.text(name), name);
  }

  /** Without a number for its place, the field must be there. */
  wholeNumber(name: string, otherwise?: number): number {
    if (otherwise !== undefined && !this.has(name)) return otherwise;
    const text = this.text(name);
    return /^\d+$/.test(text) ? Number(text) : reject(`${name} is no whole number`);
  }

  /** A number that is not below 0. */
  amount(name: string): number {
    const text = this.text(name);
    return /^\d+(\.\d+)?$/.test(text) ? Number(text) : reject(`${name} is no amount`);
  }

  /** The text of the element at a path ("packet/uid") of the posted XML. */
  element(path: string): string {
    return this.elements(path)[0] ?? reject(`no ${path}`);
  }

  elements(path: string): string[] {
    return findTexts(this.asked.xml, path);
  }

  checkApplicationKey(name = 'applicationkey'): void {
    if (this.text(name) !== APP_KEY) reject(`an unknown ${name}`);
  }

  /** The session that a field names. An account server knows only the sessions of its own accounts. */
  session(field = 'sessionid'): Session {
    const session = lookUp(this.world.sessions, this.text(field));
    const isKnown = session && (!this.endPoint || this.endPoint === session.account.endPoint);
    if (!isKnown) throw new Refusal(SESSION_EXPIRED, 'The session has expired.');
    session.visit.end = this.seconds;
    return session;
  }

  /** The account that is signed in. */
  account(): Account {
    return this.session().account;
  }

  /** All vehicles of an account, by default the one that is signed in. */
  vehiclesOf({ vehicles } = this.account()): Vehicle[] {
    return vehicles.map((imei) => this.world.vehicles[imei]);
  }

  /** A vehicle by its IMEI, by default the one that the field "imei" names; it must be the account's. */
  vehicle(imei = this.text('imei')): Vehicle {
    const isOwn = this.account().vehicles.includes(imei);
    return (isOwn && this.world.vehicles[imei]) || reject('no vehicle of this account');
  }

  /** The vehicle whose contract a field names; it must be the account's. */
  contract(field = 'contractid', { account } = this.session()): Vehicle {
    const id = this.wholeNumber(field);
    const vehicle = this.vehiclesOf(account).find(({ profileId }) => profileId === id);
    return vehicle ?? reject(`no ${field} of this account`);
  }

  /** Those whose IMEIs stand at a path of the posted XML. */
  vehicles(path: string): Vehicle[] {
    return this.elements(path).map((imei) => this.vehicle(imei));
  }

  /** Signs an account in and gives the session's id. */
  openSession(account: Account): string {
    const id = randomUUID();
    const visit: Visit = {
      id: account.visits.length + 1,
      application: 'Phone client',
      address: this.asked.from,
      byAdministrator: false,
      start: this.seconds,
      end: this.seconds,
    };
    account.visits.push(visit);
    this.world.sessions[id] = { account, visit };
    return id;
  }
}
