import type { Outcome } from '#core/base/Deferred';
import type { Values } from '#core/base/fromPromise';
import type { CreateOptions, FileError } from '#platform/files';

export type FileOutcome<T = void> = Outcome<Values<T>, [FileError]>;

/** What is known of a file. Its path is told from the root, without a "/" before it. */
export interface FileRecord {
  name: string;
  /** The media type. */
  type: string;
  lastModifiedDate: Date;
  /** In bytes. */
  size: number;
  fullPath: string;
}

export interface DirectoryItem {
  isFile: boolean;
  isDirectory: boolean;
  name: string;
  fullPath: string;
}

/**
 * The application's files. A path is relative to the storage's base path; `createFile`, `getFileByPath`
 * and the two conversions take it from the root.
 */
export interface IFileStorage {
  /** Gives the directory's name. The directory above it must be there. */
  createDirectory(dirName: string): FileOutcome<string>;
  createFile(filePath: string): FileOutcome<FileRecord>;
  readTextFromFile(filePath: string, options?: CreateOptions): FileOutcome<string>;
  /** Replaces the file's text, or adds to it. */
  saveTextToFile(text: string, filePath: string, options?: CreateOptions, append?: boolean): FileOutcome;
  /** Gives the bytes as signed numbers. */
  readAsArrayBuffer(filePath: string, options?: CreateOptions): FileOutcome<Int8Array>;
  deleteFile(filePath: string): FileOutcome;
  /** A directory that holds something is removed only `withContent`. */
  deleteDirectory(dirPath: string, withContent?: boolean): FileOutcome;
  readDirectoryEntries(dirPath: string): FileOutcome<DirectoryItem[]>;
  absoluteToLocalPath(path: string): FileOutcome<string>;
  localPathToAbsolute(path: string): FileOutcome<string>;
  getFileByPath(filePath: string, options?: CreateOptions): FileOutcome<FileRecord>;
  getFileByEntry(entry: Pick<DirectoryItem, 'fullPath'>): FileOutcome<FileRecord>;
}
