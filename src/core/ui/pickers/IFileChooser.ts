import type { DirectoryItem, FileOutcome } from '#core/storages/IFileStorage';
import type { IUIControl } from '#core/ui/common/IUIControl';

/** A row of the chooser: a file, a directory or the way up, which is neither. */
export interface FileChooserItem extends DirectoryItem {
  isUp?: true;
  /** Of a chosen file: its path from the root. */
  localPath?: string;
}

/** Lets the user walk the application's directories and pick a file. */
export interface IFileChooser extends IUIControl {
  getExtensions(): readonly string[];
  /** How the names of the files end that are listed from the next refresh on; with none, all are. */
  setExtensions(extensions: readonly string[]): void;
  /** The shown directory, told from the root. */
  getPath(): string;
  /** Opens a directory, told from the root or as the file storage lists it. */
  setPath(path: string, options?: { trigger?: boolean }): void;
  setIsSaveLastPath(isSaveLastPath: boolean): void;
  addCBSelectFile(listener: (item: FileChooserItem) => void): void;
  removeCBSelectFile(listener: (item: FileChooserItem) => void): void;
  addCBChangePath(listener: (path: string) => void): void;
  removeCBChangePath(listener: (path: string) => void): void;
  /** Reads the directory again. */
  refresh(): FileOutcome;
}
