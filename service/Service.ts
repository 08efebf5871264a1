import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { fileURLToPath } from 'node:url';
import { pages } from './answers';
import { type Asked, Content, Context, type Surroundings } from './Context';
import { Faults } from './Faults';
import { allowRequest, cutOff, drip, readRequest, send, writeReply } from './http';
import { BadRequest, Refusal, reject } from './Refusal';
import { staticFile } from './staticFile';
import { createWorld } from './world/createWorld';
import type { World } from './world/World';

interface ServiceOptions extends Partial<Omit<Surroundings, 'world'>> {
  /** Any free port when it is not given. */
  port?: number;
  /** The built client. */
  folder?: string;
}

const CLIENT = fileURLToPath(new URL('../dist', import.meta.url));

/** The servers that this one stands for; every other address is a file of the client. */
const SERVERS = /^(accounts|data|geocoding|pod|scoring|selector|tiles)\//;

/** What README.md recommends to whoever puts the client on a server. Whatever offends against it is seen here. */
const POLICY = [
  "default-src 'self'",
  "connect-src 'self' https: blob:",
  "img-src 'self' https: data: blob:",
  "style-src 'self' 'unsafe-inline'",
  "worker-src 'self' blob:",
  "base-uri 'none'",
  "form-action 'none'",
  "frame-ancestors 'none'",
].join('; ');

const KEPT_REQUESTS = 1000;

export async function startService({ port = 0, ...options }: ServiceOptions = {}): Promise<Service> {
  const service = new Service(options);
  await service.start(port);
  return service;
}

/** A stand-in for the service's servers that also hands out the client. */
export class Service {
  /** Ends in "/". */
  url = '';
  /** What the servers know; a test may change it. */
  readonly world: World;
  /** The latest requests, the oldest first. */
  readonly requests: Asked[] = [];
  readonly faults = new Faults();
  readonly server = createServer((request, response) => this.serve(request, response));

  private readonly folder: string;
  private readonly surroundings: Surroundings;

  constructor({ folder = CLIENT, now = Date.now, deliver = () => undefined }: ServiceOptions) {
    this.folder = folder;
    this.world = createWorld(now());
    this.surroundings = { world: this.world, now, deliver };
  }

  async start(port: number): Promise<void> {
    this.server.listen(port);
    await once(this.server, 'listening');
    this.url = `http://localhost:${(this.server.address() as AddressInfo).port}/`;
  }

  async stop(): Promise<void> {
    const closed = once(this.server, 'close');
    this.server.close();
    this.server.closeAllConnections();
    await closed;
  }

  private async serve(request: IncomingMessage, response: ServerResponse): Promise<void> {
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Cache-Control', 'no-cache');
    response.setHeader('Content-Security-Policy', POLICY);
    if (request.method === 'OPTIONS') return allowRequest(response);
    try {
      const origin = `http://${request.headers.host}`;
      const asked = await readRequest(request, origin);
      this.remember(asked);
      const fault = this.faults.take(asked.path);
      if (fault === 'hang') return;
      if (fault === 'cut') cutOff(response);
      else if (typeof fault === 'object' && 'status' in fault)
        send(response, new Content('text/plain', '', fault.status));
      else {
        const content = await this.answer(asked, origin);
        if (fault === 'late') this.faults.delay(() => send(response, content));
        else if (!fault) send(response, content);
        else if ('pause' in fault) await drip(response, content, fault.pause);
        else send(response, new Content(content.type, fault.body));
      }
    } catch (error) {
      const isTheirs = error instanceof BadRequest;
      if (!isTheirs) console.error(error);
      send(response, new Content('text/plain', isTheirs ? error.message : '', isTheirs ? 400 : 500));
    }
  }

  private remember(asked: Asked): void {
    this.requests.push(asked);
    if (this.requests.length > KEPT_REQUESTS) this.requests.shift();
  }

  private async answer(asked: Asked, origin: string): Promise<Content> {
    const { endPoint, page } = this.locate(asked.path);
    const answer = pages[`${asked.method} ${page}`];
    if (!answer) return this.clientFile(asked);
    const context = new Context(this.surroundings, origin, asked, endPoint);
    try {
      const found = answer(context);
      return found instanceof Content ? found : writeReply(context, found);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      return writeReply(context, { errorcode: error.code, message: error.message });
    }
  }

  /**
   * "accounts/north/v1_5/sf/Login.aspx" is the page "accounts/v1_5/sf/Login.aspx" of the end point "north". What
   * stands behind a colon belongs to the request, not to the page.
   */
  private locate(path: string): { page: string; endPoint?: string } {
    const [server, name, ...rest] = path.split('/');
    if (server === 'tiles') return { page: 'tiles/' };
    if (server !== 'accounts') return { page: path.replace(/:.*/, ':') };
    const found = Object.entries(this.world.endPoints).find(
      ([endPoint, { backup }]) => name === endPoint || name === backup,
    );
    return found ? { page: [server, ...rest].join('/'), endPoint: found[0] } : { page: '' };
  }

  private async clientFile({ method, path }: Asked): Promise<Content> {
    if (SERVERS.test(path) || !['GET', 'HEAD'].includes(method)) reject('no such page');
    return (await staticFile(this.folder, path)) ?? new Content('text/plain', 'Not found', 404);
  }
}
