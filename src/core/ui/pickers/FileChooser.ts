import { CallbackList } from '#core/base/CallbackList';
import { Strings } from '#core/resources/Strings';
import { FileStorageFactory } from '#core/storages/FileStorageFactory';
import type { DirectoryItem, FileOutcome } from '#core/storages/IFileStorage';
import { Classes } from '#core/system/Classes';
import { BaseUIControl } from '#core/ui/common/BaseUIControl';
import type { List } from '#core/ui/common/List';
import { StringUtils } from '#core/utils/StringUtils';

/** A row of the chooser: a file, a directory or the way up, which is neither. */
export interface FileChooserItem extends DirectoryItem {
  isUp?: true;
  /** Of a chosen file: its path from the root. */
  localPath?: string;
}

interface Request {
  path: string;
  trigger: boolean;
}

/** Shows one directory at a time: the way up, then the directories, then the files. */
export class FileChooser extends BaseUIControl {
  static {
    Classes.createClass(FileChooser, 'core.ui.FileChooser');
  }

  protected m_extensions: readonly string[] = ['.csv'];
  protected m_path = '';
  protected m_isSaveLastPath = true;

  /** What is being read. Path and rows change together, when it is there. */
  private m_request?: Request;
  private readonly m_cbSelectFile = new CallbackList<[FileChooserItem]>();
  private readonly m_cbChangePath = new CallbackList<[string]>();

  override onCreated(): void {
    super.onCreated();
    const list = this.getList();
    list.setRenderer(renderItem);
    list.onChosen((item) => this.onSelectedItem(item));
  }

  override remove(): void {
    this.m_request = undefined;
    super.remove();
  }

  getExtensions(): readonly string[] {
    return this.m_extensions;
  }

  /** How the names of the files end that are listed from the next refresh on; with none, all are. */
  setExtensions(extensions: readonly string[]): void {
    this.m_extensions = extensions;
  }

  /** The shown directory, told from the root. */
  getPath(): string {
    return this.m_path;
  }

  /** Opens a directory, told from the root or as the file storage lists it. */
  setPath(path: string, { trigger = false }: { trigger?: boolean } = {}): void {
    this.m_request = { path, trigger };
    this.refresh();
  }

  setIsSaveLastPath(isSaveLastPath: boolean): void {
    this.m_isSaveLastPath = isSaveLastPath;
  }

  addCBSelectFile(listener: (item: FileChooserItem) => void): void {
    this.m_cbSelectFile.addOnce(listener);
  }

  removeCBSelectFile(listener: (item: FileChooserItem) => void): void {
    this.m_cbSelectFile.remove(listener);
  }

  addCBChangePath(listener: (path: string) => void): void {
    this.m_cbChangePath.addOnce(listener);
  }

  removeCBChangePath(listener: (path: string) => void): void {
    this.m_cbChangePath.remove(listener);
  }

  /** Reads the directory again. While another one is being opened, that is the one to read. */
  refresh(): FileOutcome {
    const request = { path: this.m_path, trigger: false, ...this.m_request };
    this.m_request = request;
    const storage = FileStorageFactory.createInstance();
    return storage
      .absoluteToLocalPath(request.path)
      .then((path) =>
        storage.readDirectoryEntries(path).then((entries) => {
          // The answer to an earlier request comes too late.
          if (this.m_request !== request) return;
          this.m_request = undefined;
          this.m_path = path;
          this.fill(entries);
          if (request.trigger) this.m_cbChangePath.fire(path);
        }),
      )
      .fail(() => {
        if (this.m_request === request) this.m_request = undefined;
      });
  }

  private getList(): List<FileChooserItem> {
    return this.ui<List<FileChooserItem>>('list')!;
  }

  private fill(entries: FileChooserItem[]): void {
    const parent = this.m_path.slice(0, Math.max(this.m_path.lastIndexOf('/'), 0));
    const up: FileChooserItem = {
      isUp: true,
      name: '...',
      fullPath: parent,
      isFile: false,
      isDirectory: false,
    };
    const listed = entries.filter(({ isFile, name }) => !isFile || this.isAllowed(name));
    this.getList().setDataProvider([up, ...listed].sort(compareItems));
  }

  private isAllowed(name: string): boolean {
    return !this.m_extensions.length || this.m_extensions.some((extension) => name.endsWith(extension));
  }

  private onSelectedItem(item: FileChooserItem): void {
    if (!item.isFile) {
      this.setPath(item.fullPath, { trigger: true });
      return;
    }
    item.localPath = this.m_path ? `${this.m_path}/${item.name}` : item.name;
    this.m_cbSelectFile.fire(item);
  }
}

const rank = ({ isUp, isDirectory }: FileChooserItem): number => (isUp ? 0 : isDirectory ? 1 : 2);

const compareItems = (a: FileChooserItem, b: FileChooserItem): number =>
  rank(a) - rank(b) || StringUtils.compareNoCase(a.name, b.name);

function renderItem({ isUp, name, isFile, isDirectory }: FileChooserItem, $row: JQuery): void {
  $row.attr('aria-label', isUp ? Strings.get('BACK') : null);
  $row.find('#name').text(name);
  $row.find('#iconFile').toggle(isFile);
  $row.find('#iconDirectory').toggle(isDirectory);
}

export type IFileChooser = FileChooser;
