import type { FileInfo } from "../files/fileInfo";
import type { FileNode, FolderNode } from "./tree";

/** Actions on files and folders, for all lists of them. */
export interface InfoInteractions {
  readonly openFolder: (folder: Pick<FolderNode, "id">) => void;
  readonly openFileViewer: (files: readonly FileNode[], initialIndex: number) => void;
  /** `includeHeader` shows the name of the file above the actions. */
  readonly openFileActions: (file: FileInfo, includeHeader?: boolean) => void;
  /**
   * Adds or removes the star. `starred` is the state before. Asks people to sign in first, since stars are personal.
   */
  readonly starFile: (fileId: string, starred: boolean) => void;
}
