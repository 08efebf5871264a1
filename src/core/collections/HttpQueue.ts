import { Deferred, follow, type Outcome, rejected, resolved } from '#core/base/Deferred';
import type { IFactory } from '#core/base/IFactory';
import { type ModelListener, Observable } from '#core/base/Observable';
import { Log } from '#core/debug/Log';
import type { IFileStorage } from '#core/storages/IFileStorage';
import { appDomain } from '#core/system/appDomain';
import { Classes } from '#core/system/Classes';
import { after } from '#platform/clock';
import { FileErrorCode } from '#platform/files';
import { Collection } from './Collection';
import { changeAtOnce } from './changeAtOnce';
import type { IJsonSerializable } from './IJsonSerializable';
import type { IWatchableCollection } from './IWatchableCollection';

/** Records that wait to be sent and outlast the application's run. */
export interface IHttpQueue<T = unknown> extends IWatchableCollection<T> {
  push(item: T): void;
  beginChange(): void;
  endChange(): void;
  removeAllItems(): void;
  /** Puts what an earlier run left before what is there, once. Nothing is stored until that has ended. */
  load(): Outcome<[], [failure: { code: number | string }]>;
  /** Sends all that is there now, batch by batch. */
  send(): Outcome<[], [failure: { code: number }]>;
}

export interface HttpQueueOptions<T> {
  /** In the application's folder. */
  fileName: string;
  itemClass: new () => T;
  /** Sends some of the items, one at least, and says which. */
  httpSendFunc: (items: readonly T[]) => { dfd: Outcome; items: readonly T[] };
}

type Loading = ReturnType<IHttpQueue['load']>;

/** Records that wait in a file until the server has taken them. */
export class HttpQueue<T extends IJsonSerializable> extends Collection<T> implements IHttpQueue<T> {
  static {
    Classes.createClass(HttpQueue, 'core.collections.HttpQueue');
  }

  static readonly JSON_STORAGE_VERSION = 1;
  static readonly JSON_OBJECTS_FILE_NAME = 'geo_objects.json';
  static readonly ERROR = { NONE: 0, SAVE_JSON: 1, SEND_HTTP: 2 } as const;

  /** Gathers the changes of a moment into one save, in milliseconds. */
  private static readonly SAVE_DELAY = 100;

  private readonly m_events = new Observable();
  private m_loading?: Loading;
  private m_isLoaded = false;
  private m_isSaveScheduled = false;
  private m_lastWrite: Outcome = resolved();

  constructor(
    array: T[],
    private readonly m_options: HttpQueueOptions<T>,
  ) {
    super(array);
    this.onCBChange(() => this.scheduleSaveToJsonFile());
  }

  /** "error" tells why the items could not be written as JSON. */
  on<D>(type: 'error', listener: ModelListener<D>): void {
    this.m_events.on(type, listener);
  }

  off<D>(type: 'error', listener?: ModelListener<D>): void {
    this.m_events.off(type, listener);
  }

  load(): Loading {
    this.m_loading ??= this.loadFromJsonFile().always(() => {
      this.m_isLoaded = true;
      if (this.getLength()) this.scheduleSaveToJsonFile();
    });
    return this.m_loading;
  }

  send(): Outcome<[], [failure: { code: number }]> {
    const result = new Deferred<[], [{ code: number }]>();
    this.sendOverHttp(this.toArray(true), result);
    return result.promise();
  }

  private sendOverHttp(unsent: readonly T[], result: Deferred<[], [{ code: number }]>): void {
    if (!unsent.length) {
      result.resolve();
      return;
    }
    const { dfd, items } = this.m_options.httpSendFunc(unsent);
    dfd
      .done(() => {
        changeAtOnce(this, () => {
          for (const item of items) this.removeItem(item);
        });
        this.sendOverHttp(
          unsent.filter((item) => !items.includes(item)),
          result,
        );
      })
      .fail(() => result.reject({ code: HttpQueue.ERROR.SEND_HTTP }));
  }

  private loadFromJsonFile(): Loading {
    const loading = new Deferred<[], [{ code: number | string }]>();
    this.openStorage()
      .readTextFromFile(this.m_options.fileName)
      .done((text) => {
        const items = this.readItems(text);
        if (!items) loading.reject({ code: 'exception' });
        else changeAtOnce(this, () => items.forEach((item, index) => void this.addItemAt(item, index)));
      })
      .done(() => loading.resolve())
      .fail(({ code }) => {
        if (code === FileErrorCode.NOT_FOUND) loading.resolve();
        else loading.reject({ code });
      });
    return loading.promise();
  }

  /** The items of a file, or nothing when one of them is broken. */
  private readItems(text: string): T[] | undefined {
    if (!text) return [];
    try {
      return (JSON.parse(text) as { objects: object[] }).objects.map((data) => {
        const item = new this.m_options.itemClass();
        item.loadFromJson(data);
        return item;
      });
    } catch {
      return undefined;
    }
  }

  private scheduleSaveToJsonFile(): void {
    if (this.m_isSaveScheduled || !this.m_isLoaded) return;
    this.m_isSaveScheduled = true;
    after(HttpQueue.SAVE_DELAY, () => {
      this.m_isSaveScheduled = false;
      this.saveToJsonFile();
    });
  }

  /** One write ends before the next begins, so that the file holds the latest state. */
  saveToJsonFile(): Outcome<unknown[], [failure: { code: number }]> {
    let text: string;
    try {
      const objects = this.toArray().map((item) => item.saveToJson());
      text = JSON.stringify({ version: HttpQueue.JSON_STORAGE_VERSION, objects });
    } catch (error) {
      this.m_events.trigger('error', error);
      return rejected({ code: HttpQueue.ERROR.SAVE_JSON });
    }
    const write = new Deferred<unknown[], [{ code: number }]>();
    this.m_lastWrite.always(() => {
      const storage = this.openStorage();
      follow(
        storage.createDirectory('').then(() => storage.saveTextToFile(text, this.m_options.fileName)),
        write,
      );
    });
    write.fail(({ code }) =>
      Log.warn(`${this.m_options.fileName} could not be stored: ${code}`, 'HttpQueue'),
    );
    this.m_lastWrite = write;
    return write;
  }

  private openStorage(): IFileStorage {
    const factory = appDomain.findClass('storages.FileStorageFactory') as IFactory<object, IFileStorage>;
    return factory.createInstance({ basePath: appDomain.app.getAppPath() });
  }
}
