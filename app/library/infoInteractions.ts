import type { FileInfo } from "../files/fileInfo";
import type { FileNode, FolderNode } from "./tree";

/** What people do with files and folders, wherever these are listed. */
export interface InfoInteractions {
  readonly openFolder: (folder: Pick<FolderNode, "id">) => void;
  readonly openFileViewer: (files: readonly FileNode[], initialIndex: number) => void;
  /** With its header the sheet says which file it is about. */
  readonly openFileActions: (file: FileInfo, includeHeader?: boolean) => void;
  /** Asks whoever it is for to sign in. `starred` says how it is now. */
  readonly starFile: (fileId: string, starred: boolean) => void;
}
