/** Fetches and runs one resource module, such as a locale table; running it puts its content on the root. */
type ModuleSource = () => Promise<unknown>;

type Callback = (url: string) => void;

let sources: Record<string, ModuleSource> = {};
const loadedUrls = new Set<string>();
/** For each module id of which a module loads: the requests that wait for it. */
const waiting = new Map<string, (() => void)[]>();

/** Says where the resource modules come from, by their address without an ending. */
export function provideModules(found: Record<string, ModuleSource>): void {
  sources = { ...sources, ...found };
}

/** Loads a resource module once. Requests with one module id run one after another, others side by side. */
export function loadModule(moduleId: string, url: string, onLoaded?: Callback, onFailed?: Callback): void {
  if (loadedUrls.has(url)) {
    onLoaded?.(url);
    return;
  }
  const queue = waiting.get(moduleId);
  if (queue) {
    queue.push(() => loadModule(moduleId, url, onLoaded, onFailed));
    return;
  }
  const requests: (() => void)[] = [];
  waiting.set(moduleId, requests);
  const finish = (callback?: Callback) => {
    waiting.delete(moduleId);
    callback?.(url);
    for (const request of requests) request();
  };
  const source = Object.hasOwn(sources, url) ? sources[url]() : Promise.reject(new Error(`No module ${url}`));
  source.then(
    () => {
      loadedUrls.add(url);
      finish(onLoaded);
    },
    () => finish(onFailed),
  );
}
