import { Directory, File, Paths } from "expo-file-system";
import { partsOf } from "./paths";
import { checkIsSignInPage, SIGN_IN_REQUIRED } from "./signInPage";
import type { Files } from "./types";

export * from "./types";

// Both systems keep these folders encrypted until the device has been unlocked, the protected ones with them.
const fileAt = (path: string) => new File(Paths.document, "files", ...partsOf(path));
const folderAt = (path: string) => new Directory(Paths.document, "files", ...partsOf(path));
const entryAt = (path: string) => (folderAt(path).exists ? folderAt(path) : fileAt(path));

function fileForWriting(path: string): File {
  const file = fileAt(path);
  file.parentDirectory.create({ intermediates: true, idempotent: true });
  return file;
}

let unfinished = 0;

/** Fills a file outside the folders that can be listed, and puts it into its place when it is whole. */
async function replace(path: string, fill: (temporary: File) => Promise<unknown>): Promise<void> {
  const folder = new Directory(Paths.document, "unfinishedFiles");
  folder.create({ intermediates: true, idempotent: true });
  const temporary = new File(folder, String(unfinished++));
  if (temporary.exists) temporary.delete();
  try {
    await fill(temporary);
    await temporary.move(fileForWriting(path), { overwrite: true });
  } catch (error) {
    if (temporary.exists) temporary.delete();
    throw error;
  }
}

/**
 * Moves what the system has written elsewhere among our files: read and written anew, a film would not fit into the memory.
 */
export const adopt = (uri: string, path: string): Promise<void> =>
  new File(uri).move(fileForWriting(path), { overwrite: true });

/** Writes without waiting, for the crash log: the process may end before an asynchronous write is done. */
export const writeAtOnce = (path: string, text: string): void => fileForWriting(path).writeSync(text);

/** Each system writes the names of headers as it likes. */
const typeOf = (headers: Readonly<Record<string, string>>): string | undefined =>
  Object.entries(headers).find(([name]) => name.toLowerCase() === "content-type")?.[1];

export const files: Files = {
  exists: async (path) => entryAt(path).exists,
  isFolder: async (path) => folderAt(path).exists,
  list: async (folder) =>
    folderAt(folder)
      .list()
      .map((entry) => entry.name)
      .sort(),
  size: async (path) => fileAt(path).info().size ?? 0,
  makeFolder: async (path) => folderAt(path).create({ intermediates: true, idempotent: true }),

  readText: (path) => fileAt(path).text(),
  read: (path) => fileAt(path).bytes(),
  write: (path, content) =>
    replace(path, async (temporary) =>
      temporary.write(content instanceof Blob ? await content.arrayBuffer() : content),
    ),
  append: (path, text) => fileForWriting(path).write(text, { append: true }),

  async move(from, to) {
    if (from === to) return;
    const source = entryAt(from);
    if (!source.exists) throw new Error(`There is no file ${from}`);
    await files.remove(to);
    fileForWriting(to);
    await source.move(source instanceof Directory ? folderAt(to) : fileAt(to));
  },
  copy: (from, to) => replace(to, (temporary) => fileAt(from).copy(temporary)),
  async remove(path) {
    const entry = entryAt(path);
    if (entry.exists) entry.delete();
  },

  uploadSource: async (path) => fileAt(path),
  async download(url, path) {
    let status: number | null = null;
    try {
      await replace(path, async (temporary) => {
        // In the foreground both systems themselves end a download that has fallen silent.
        const task = File.createDownloadTask(url, temporary, { sessionType: "foreground" });
        try {
          await task.downloadAsync();
        } finally {
          ({ status } = task.response);
        }
        if (checkIsSignInPage(typeOf(task.response.headers), path)) {
          status = SIGN_IN_REQUIRED;
          throw new Error("The network wants a sign-in first");
        }
      });
    } catch (error) {
      const isRefused = status !== null && (status < 200 || status > 299);
      if (!isRefused) throw error;
    }
    return status ?? 0;
  },
  address: async (path) => fileAt(path).uri,
  releaseAddress: () => {},
};
