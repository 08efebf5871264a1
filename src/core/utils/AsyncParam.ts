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

export interface AsyncParamOptions {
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

  protected m_moduleName = '';
  protected m_createOptions?: object;
  protected m_context?: object;
  protected m_name = '';
  protected m_isProcessing = false;
  protected readonly m_created = new Deferred<[object: T, name: string], []>();

  constructor(options: AsyncParamOptions) {
    Classes.addMembers(this, options);
  }

  checkCreated(): Outcome<[object: T, name: string], []> {
    return this.m_created.promise();
  }

  create(): Outcome<[object: T, name: string], []> {
    if (!this.m_isProcessing) {
      this.m_isProcessing = true;
      const url = `src/${this.m_moduleName.replaceAll('.', '/')}`;
      if (appDomain.getClass(this.m_moduleName)) this.onLoaded();
      else
        loadModule(
          this.m_moduleName,
          url,
          () => this.onLoaded(),
          () => this.m_created.reject(),
        );
    }
    return this.checkCreated();
  }

  private onLoaded(): void {
    const type = appDomain.getClass(this.m_moduleName) as (new (options?: object) => T) | undefined;
    if (!type) {
      this.m_created.reject();
      return;
    }
    const made = new type(this.m_createOptions);
    if (this.m_context && this.m_name) Object.assign(this.m_context, { [`m_${this.m_name}`]: made });
    this.m_created.resolve(made, this.m_name);
  }
}
