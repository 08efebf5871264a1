/** Fetches and runs one resource module, such as a locale table; running it puts its content on the root. */
export type ModuleSource = () => Promise<unknown>;

type Callback = (url: string) => void;

interface Request {
  moduleId: string;
  url: string;
  onLoaded?: Callback;
  onFailed?: Callback;
}

let sources: Record<string, ModuleSource> = {};
const loadedUrls = new Set<string>();
const loadingIds = new Set<string>();
let waiting: Request[] = [];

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
  if (loadingIds.has(moduleId)) {
    waiting.push({ moduleId, url, onLoaded, onFailed });
    return;
  }
  loadingIds.add(moduleId);
  const finish = (callback?: Callback) => {
    loadingIds.delete(moduleId);
    callback?.(url);
    const next = waiting.find((request) => request.moduleId === moduleId);
    if (!next) return;
    waiting = waiting.filter((request) => request !== next);
    loadModule(next.moduleId, next.url, next.onLoaded, next.onFailed);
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
