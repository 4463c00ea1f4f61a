import { findByWords } from "../core/text/search";
import type { FileInfo } from "../files/fileInfo";

// The library as a tree of categories, their folders, and files. It is built anew after each change, never modified.

export interface FileNode extends FileInfo {
  readonly id: string;
  readonly children?: undefined;
}

export interface FolderNode {
  readonly id: string;
  readonly name?: string | null;
  readonly fileExtension?: undefined;
  readonly children: readonly TreeNode[];
}

export type TreeNode = FileNode | FolderNode;

interface TreeRecord extends Omit<FileNode, "children"> {
  readonly subcategories?: readonly (TreeRecord | null)[] | null;
  readonly files?: readonly (TreeRecord | null)[] | null;
}

const ROOT_ID = "root";
export const STARRED_ID = "starred";

const toNode = (record: TreeRecord): TreeNode => {
  const { id, name, fileExtension, subcategories, files } = record;
  const children = toNodes([...(subcategories ?? []), ...(files ?? [])]);
  return children.length === 0 && fileExtension ? (record as FileNode) : { id, name, children };
};

const toNodes = (records: readonly (TreeRecord | null)[]): readonly TreeNode[] =>
  records.filter((record) => record !== null).map(toNode);

/**
 * The root gets an additional first folder with those of the person's starred files that the person may still see: a star
 * outlives the role that showed its file.
 */
export const buildTree = (
  subcategories: readonly (TreeRecord | null)[],
  favoriteFiles: readonly FileNode[],
): FolderNode => {
  const library = { id: ROOT_ID, children: toNodes(subcategories) };
  const seen = new Set(getDescendants(library).map(({ id }) => id));
  const starred = favoriteFiles.filter(({ id }) => seen.has(id));
  return {
    ...library,
    children: [{ id: STARRED_ID, name: "Starred", children: starred }, ...library.children],
  };
};

interface SearchResults {
  readonly folders: readonly FolderNode[];
  readonly files: readonly FileNode[];
}

export const getDescendants = ({ children = [] }: TreeNode): readonly TreeNode[] =>
  children.flatMap((child) => [child, ...getDescendants(child)]);

/**
 * Finds nodes by the words of their name. The folder of starred files is skipped, as its files are also in their own
 * folders.
 */
export const searchRecursive = (root: FolderNode, text: string): SearchResults => {
  const nodes = root.children
    .filter(({ id }) => id !== STARRED_ID)
    .flatMap((child) => [child, ...getDescendants(child)]);
  const found = findByWords(nodes, ({ name }) => name ?? "", text);
  return {
    folders: found.filter((node): node is FolderNode => !node.fileExtension),
    files: found.filter((node): node is FileNode => Boolean(node.fileExtension)),
  };
};

/** All nodes from the root down to the one with this id. Null if there is none. */
export const getLineageRecursive = (root: TreeNode, id: string): readonly TreeNode[] | null => {
  if (root.id === id) return [root];
  for (const child of root.children ?? []) {
    const below = getLineageRecursive(child, id);
    if (below) return [root, ...below];
  }
  return null;
};
