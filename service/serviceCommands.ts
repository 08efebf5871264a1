import type { BrowserCommand } from 'vitest/node';
import type { Asked } from './Context';
import type { Fault } from './Faults';
import { type Service, startService } from './Service';
import type { World } from './world/World';

/** Some members of a record, at any depth. */
export type Changes<T> = T extends unknown[] ? T : T extends object ? { [K in keyof T]?: Changes<T[K]> } : T;

/** What a test in the browser can do with services of its own, each named by its address. */
interface ServiceCommands {
  /** Starts a fresh service and gives its address, which ends in "/". */
  startService(): Promise<string>;
  stopService(url: string): Promise<void>;
  /** The next request to a path goes wrong. */
  breakNext(url: string, path: string, fault: Fault): Promise<void>;
  /** Every request to a path goes wrong, until `repair`. */
  breakEvery(url: string, path: string, fault: Fault): Promise<void>;
  /** Nothing more goes wrong, and the answers that are late come now. */
  repair(url: string): Promise<void>;
  endSessions(url: string): Promise<void>;
  /** The requests so far whose path ends with this one, the oldest first. */
  readRequests(url: string, path?: string): Promise<Asked[]>;
  readWorld(url: string): Promise<World>;
  /** Records take the members that are given; anything else is replaced. */
  changeWorld(url: string, changes: Changes<World>): Promise<void>;
}

declare module 'vitest/browser' {
  interface BrowserCommands extends ServiceCommands {}
}

type Implementation = {
  [K in keyof ServiceCommands]: BrowserCommand<
    Parameters<ServiceCommands[K]>,
    Awaited<ReturnType<ServiceCommands[K]>>
  >;
};

const services = new Map<string, Service>();

function find(url: string): Service {
  const service = services.get(url);
  if (!service) throw new Error(`No service runs at ${url}`);
  return service;
}

export const serviceCommands: Implementation = {
  async startService() {
    const service = await startService();
    // A test that fails may never stop its service; the run must end all the same.
    service.server.unref();
    services.set(service.url, service);
    return service.url;
  },
  async stopService(_, url) {
    await find(url).stop();
    services.delete(url);
  },
  breakNext: (_, url, path, fault) => find(url).faults.next(path, fault),
  breakEvery: (_, url, path, fault) => find(url).faults.every(path, fault),
  repair: (_, url) => find(url).faults.clear(),
  endSessions(_, url) {
    find(url).world.sessions = {};
  },
  readRequests: (_, url, path = '') => find(url).requests.filter((asked) => asked.path.endsWith(path)),
  readWorld: (_, url) => find(url).world,
  changeWorld: (_, url, changes) => change(find(url).world, changes),
};

function change(target: object, changes: object): void {
  for (const [name, value] of Object.entries(changes)) {
    const current: unknown = Reflect.get(target, name);
    if (isRecord(current) && isRecord(value)) change(current, value);
    else Reflect.set(target, name, value);
  }
}

function isRecord(value: unknown): value is object {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
