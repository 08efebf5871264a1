import { Deferred, type Outcome } from '#core/base/Deferred';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { loadModule } from '#core/system/loadModule';

/** An object that is made when it is first needed. */
export interface IAsyncParam<T = unknown> {
  readonly isAsyncParam: true;
  checkCreated(): Outcome<[object: T, name: string], []>;
  create(): Outcome<[object: T, name: string], []>;
}

interface AsyncParamOptions {
  /** The full name of the class; its module is loaded when the class is not there yet. */
  moduleName: string;
  /** What the class's constructor gets. */
  createOptions?: object;
  /** The object that gets the new one as its member `m_` + `name`. */
  context?: object;
  name?: string;
}

/** Makes an object of a class whose module is loaded only then. */
export class AsyncParam<T = unknown> implements IAsyncParam<T> {
  static {
    Classes.createClass(AsyncParam, 'core.utils.AsyncParam');
  }

  readonly isAsyncParam = true;

  private m_isProcessing = false;
  private readonly m_created = new Deferred<[object: T, name: string], []>();

  constructor(private readonly m_options: AsyncParamOptions) {}

  checkCreated(): Outcome<[object: T, name: string], []> {
    return this.m_created.promise();
  }

  create(): Outcome<[object: T, name: string], []> {
    if (!this.m_isProcessing) {
      this.m_isProcessing = true;
      const { moduleName } = this.m_options;
      if (appDomain.getClass(moduleName)) this.onLoaded();
      else
        loadModule(
          moduleName,
          `src/${moduleName.replaceAll('.', '/')}`,
          () => this.onLoaded(),
          () => this.m_created.reject(),
        );
    }
    return this.checkCreated();
  }

  private onLoaded(): void {
    const { moduleName, createOptions, context, name = '' } = this.m_options;
    const type = appDomain.getClass(moduleName) as (new (options?: object) => T) | undefined;
    if (!type) {
      this.m_created.reject();
      return;
    }
    const made = new type(createOptions);
    if (context && name) Object.assign(context, { [`m_${name}`]: made });
    this.m_created.resolve(made, name);
  }
}
