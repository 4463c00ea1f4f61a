/**
 * Files of the application, named by a path from its own folder: "media/<location id>/<file>". Folders on the way
 * to a written file are made. Databases are not among them: see the sqlite facility.
 */
export interface Files {
  exists(path: string): Promise<boolean>;
  isFolder(path: string): Promise<boolean>;
  /** Names in the folder, sorted. Fails when there is no such folder. */
  list(folder: string): Promise<readonly string[]>;
  /** Size in bytes. */
  size(path: string): Promise<number>;
  makeFolder(path: string): Promise<void>;

  readText(path: string): Promise<string>;
  read(path: string): Promise<Uint8Array>;
  /** Replaces the file as a whole: after a crash it holds the old content or the new, never a part. */
  write(path: string, content: string | Uint8Array | Blob): Promise<void>;
  append(path: string, text: string): Promise<void>;

  /** Files and folders. What stands at the new path is replaced. */
  move(from: string, to: string): Promise<void>;
  /** A single file. */
  copy(from: string, to: string): Promise<void>;
  /** A file, or a folder with all that is in it. Nothing there is fine. */
  remove(path: string): Promise<void>;

  /** The file as the body of an upload, read piece by piece while it is sent. */
  uploadSource(path: string): Promise<Blob>;
  /**
   * Fetches an address into a file, which appears when it is whole. Gives the HTTP status; other than 2xx writes nothing.
   * It may take hours, and fails when nothing has come for a minute.
   */
  download(url: string, path: string): Promise<number>;
  /** An address that an image or video control can show. Give it back with `releaseAddress`. */
  address(path: string): Promise<string>;
  releaseAddress(address: string): void;
}

/** The browser keeps no files, at all or in such a window. */
export class FilesRefusedError extends Error {
  override readonly name = "FilesRefusedError";
}

/** How long Android and iOS wait for the next part of a download, in milliseconds. The other platforms do the same. */
export const LONGEST_SILENCE = 60_000;

/** Files below this folder are protected at rest, for what must not lie readable on a lost device. */
export const PROTECTED_FOLDER = "protected";
