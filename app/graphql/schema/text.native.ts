/**
 * Gathers the text of the `.graphql` files in this folder, without subfolders, and joins it into
 * `schemaText`.
 */
interface Areas {
  (path: string): { readonly default: string };
  keys(): string[];
}

/** Metro's way to import a folder. */
declare const require: { context(folder: string, deep: boolean, files: RegExp): Areas };

const areas = require.context("./", false, /\.graphql$/);

export const schemaText = areas
  .keys()
  .map((path) => areas(path).default)
  .join("\n");
