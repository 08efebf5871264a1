/** A node of the tree of names: further nodes, and the classes, interfaces and tables named there. */
export interface Namespace {
  [name: string]: unknown;
}

/** An entry of the optional table that says where a module comes from. */
interface ModuleImplementation {
  src?: string;
  app?: Record<string, string>;
  support?: boolean;
  className?: string;
}

/**
 * What hangs on the root. A room that puts something here adds its entry to this type, so that the
 * floors below can read it at call time without importing anything from above:
 * `declare module '#core/system/appDomain' { interface AppDomain { app: IApplication } }`.
 */
export interface AppDomain {
  core: Namespace;
  products: Namespace;
  impl?: Record<string, ModuleImplementation>;
  appName?: string;

  createNamespace(path?: string): Namespace;
  getClass(nameOrClass: unknown): unknown;
  findClass(partName: string): unknown;
  findUIClass(name: string): unknown;
  getModuleUrl(name: string): string | undefined;
  getModuleRawName(name: string): string;
  convertSrcToUrl(src?: ModuleImplementation): string | undefined;
}

const PRODUCT = 'products.corvane';
const UI_NAMESPACES = [`${PRODUCT}.ui`, `${PRODUCT}.ui.common`, 'core.ui', 'core.ui.common'];

const foundClasses = new Map<string, unknown>();
const foundUIClasses = new Map<string, unknown>();

const child = (node: unknown, name: string): unknown =>
  node !== null && (typeof node === 'object' || typeof node === 'function') && Object.hasOwn(node, name)
    ? (node as Namespace)[name]
    : undefined;

/** The root of the application: its tree of names, its shared tables and the application object. */
export const appDomain = {
  core: {},
  products: {},

  createNamespace(path = '') {
    let node = appDomain as unknown as Namespace;
    for (const name of path.split('.').filter(Boolean)) {
      if (child(node, name) === undefined) node[name] = {};
      node = node[name] as Namespace;
    }
    return node;
  },

  getClass(nameOrClass) {
    if (typeof nameOrClass !== 'string') return nameOrClass;
    const known = foundClasses.get(nameOrClass);
    if (known) return known;
    const found = nameOrClass.split('.').reduce<unknown>(child, appDomain);
    if (found) foundClasses.set(nameOrClass, found);
    return found;
  },

  /** Finds a class by its place below the product or, where the product has none, below the core. */
  findClass(partName) {
    return appDomain.getClass(`${PRODUCT}.${partName}`) ?? appDomain.getClass(`core.${partName}`);
  },

  /** Finds the class of a control or page by the name that its declaration uses. */
  findUIClass(name) {
    const known = foundUIClasses.get(name);
    if (known) return known;
    const names = UI_NAMESPACES.map((namespace) => `${namespace}.${name}`);
    if (name.includes('.')) names.unshift(name);
    for (const fullName of names) {
      const found = appDomain.getClass(fullName);
      if (found) {
        foundUIClasses.set(name, found);
        return found;
      }
    }
  },

  getModuleUrl(name) {
    const implementation = appDomain.impl?.[name];
    return implementation ? appDomain.convertSrcToUrl(implementation) : name;
  },

  getModuleRawName(name) {
    return appDomain.impl?.[name]?.className ?? name;
  },

  convertSrcToUrl(src) {
    if (!src) return undefined;
    const ofApplication = appDomain.appName && src.app?.[appDomain.appName];
    return (!src.support && ofApplication) || src.src;
  },
} as AppDomain;
