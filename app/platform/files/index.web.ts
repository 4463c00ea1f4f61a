import { onSilence } from "../silence";
import { createVault } from "../vault.web";
import { isProtected, partsOf } from "./paths";
import { checkIsSignInPage, SIGN_IN_REQUIRED } from "./signInPage";
import { type Files, FilesRefusedError, LONGEST_SILENCE } from "./types";

export * from "./types";

declare global {
  interface FileSystemFileHandle {
    /** Missing in the type declarations. Replaces a file of that name. */
    move(parent: FileSystemDirectoryHandle, name: string): Promise<void>;
  }
}

type Folder = FileSystemDirectoryHandle;
type Content = string | Uint8Array | Blob;

/** Its key has nothing to do with that of the secure store: when that one is lost, these files can still be read. */
const vault = createVault("kevra-protected-files-key");

const isUnexplained = (error: unknown) => error instanceof DOMException && error.name === "UnknownError";

/** Older browsers only read files. Over an unsafe connection none has them, and a newer one would be no help. */
const canWrite = () =>
  !isSecureContext ||
  ("FileSystemFileHandle" in globalThis && "createWritable" in FileSystemFileHandle.prototype);

async function openRoot(): Promise<Folder> {
  if (!canWrite()) throw new FilesRefusedError("This browser can't write files");
  try {
    return await navigator.storage.getDirectory();
  } catch (error) {
    if (!isUnexplained(error)) throw error;
    // Safari's private windows fail like this. So does Firefox where it can't get at what it keeps, or on a full disk, where its
    // database doesn't open either.
    if (await vault.isUsed().catch(() => true)) throw error;
    // It may also have failed by chance.
    return navigator.storage.getDirectory().catch((cause: unknown) => {
      throw new FilesRefusedError("This window has no files", { cause });
    });
  }
}

const openFolder = async (name: string) => (await openRoot()).getDirectoryHandle(name, { create: true });

async function folderAt(parts: readonly string[], create = false): Promise<Folder> {
  let folder = await openFolder("files");
  for (const part of parts) folder = await folder.getDirectoryHandle(part, { create });
  return folder;
}

async function locate(path: string, create = false): Promise<{ parent: Folder; name: string }> {
  const parts = partsOf(path);
  return { parent: await folderAt(parts.slice(0, -1), create), name: parts.at(-1) ?? "" };
}

async function fileAt(path: string): Promise<FileSystemFileHandle> {
  const { parent, name } = await locate(path);
  return parent.getFileHandle(name);
}

const isOfOtherKind = (error: unknown) => error instanceof DOMException && error.name === "TypeMismatchError";
const isMissing = (error: unknown) => error instanceof DOMException && error.name === "NotFoundError";

async function kindOf(path: string): Promise<"file" | "folder" | undefined> {
  try {
    await fileAt(path);
    return "file";
  } catch (error) {
    if (isMissing(error)) return undefined;
    // There is a folder with the name of the file, or a file in place of a folder on the way.
    if (isOfOtherKind(error))
      return folderAt(partsOf(path)).then(
        () => "folder",
        () => undefined,
      );
    throw error;
  }
}

let unfinished = 0;

/** Fills a file outside the folders that can be listed, and puts it into its place when it is whole. */
async function replace(path: string, content: Content): Promise<void> {
  const { parent, name } = await locate(path, true);
  const folder = await openFolder("unfinishedFiles");
  const temporary = await folder.getFileHandle(`${performance.timeOrigin}-${unfinished++}`, { create: true });
  const stream = await temporary.createWritable();
  await stream.write(content as FileSystemWriteChunkType);
  await stream.close();
  await temporary.move(parent, name);
}

/** The last write to each path. Browsers refuse to replace a file that is just being replaced, so the next one waits. */
const writing = new Map<string, Promise<unknown>>();

function write(path: string, content: Content): Promise<void> {
  const written = (writing.get(path) ?? Promise.resolve()).then(async () =>
    replace(path, isProtected(path) ? await vault.seal(await bytesOf(content)) : content),
  );
  const ended = written
    .catch(() => {})
    .then(() => {
      if (writing.get(path) === ended) writing.delete(path);
    });
  writing.set(path, ended);
  return written;
}

const bytesOf = async (content: Content) =>
  new Uint8Array(await new Blob([content as BlobPart]).arrayBuffer());

/** The file's content, decrypted where it is protected. */
async function blobAt(path: string): Promise<Blob> {
  const file = await (await fileAt(path)).getFile();
  return isProtected(path) ? new Blob([await vault.unseal(await bytesOf(file))]) : file;
}

/** Appends one after the other, or two at the same moment would both start from the same old content. */
let appending: Promise<unknown> = Promise.resolve();

async function append(path: string, text: string): Promise<void> {
  if (isProtected(path)) {
    const old = (await files.exists(path)) ? await files.readText(path) : "";
    return files.write(path, old + text);
  }
  const { parent, name } = await locate(path, true);
  const file = await parent.getFileHandle(name, { create: true });
  const stream = await file.createWritable({ keepExistingData: true });
  await stream.seek((await file.getFile()).size);
  await stream.write(text);
  await stream.close();
}

async function moveFile(from: string, to: string): Promise<void> {
  if (isProtected(from) !== isProtected(to)) {
    await files.write(to, await blobAt(from));
    return files.remove(from);
  }
  const { parent, name } = await locate(to, true);
  await (await fileAt(from)).move(parent, name);
}

/**
 * Not by the stream of `fetch`: that takes four times the memory. Nor is a film written part by part: that could fill the
 * disk until the browser deletes everything here, also what people entered. It refuses such a film as a whole.
 */
const request = (url: string) =>
  new Promise<XMLHttpRequest>((resolve, reject) => {
    const call = new XMLHttpRequest();
    const silence = onSilence(LONGEST_SILENCE, () => call.abort());
    call.responseType = "blob";
    call.onprogress = silence.broken;
    call.onloadend = () => {
      silence.stopWaiting();
      if (call.status === 0) reject(new Error("The download was cut off"));
      else resolve(call);
    };
    call.open("GET", url);
    call.send();
  });

export const files: Files = {
  exists: async (path) => (await kindOf(path)) !== undefined,
  isFolder: async (path) => (await kindOf(path)) === "folder",
  async list(folder) {
    const names: string[] = [];
    for await (const name of (await folderAt(partsOf(folder))).keys()) names.push(name);
    return names.sort();
  },
  size: async (path) => (await blobAt(path)).size,
  async makeFolder(path) {
    await folderAt(partsOf(path), true);
  },

  readText: async (path) => (await blobAt(path)).text(),
  read: async (path) => bytesOf(await blobAt(path)),
  write,
  append(path, text) {
    const added = appending.then(() => append(path, text));
    appending = added.catch(() => {});
    return added;
  },

  async move(from, to) {
    if (from === to) return;
    if ((await kindOf(from)) !== "folder") {
      if ((await kindOf(to)) === "folder") await files.remove(to);
      return moveFile(from, to);
    }
    // Browsers can't move folders, so the files are moved one by one. If that is interrupted, the next call moves the
    // rest.
    await files.makeFolder(to);
    for (const name of await files.list(from)) await files.move(`${from}/${name}`, `${to}/${name}`);
    await files.remove(from);
  },
  copy: async (from, to) => files.write(to, await blobAt(from)),
  async remove(path) {
    try {
      const { parent, name } = await locate(path);
      await parent.removeEntry(name, { recursive: true });
    } catch (error) {
      if (!isMissing(error)) throw error;
    }
  },

  uploadSource: blobAt,
  async download(url, path) {
    const call = await request(url);
    if (call.status < 200 || call.status > 299) return call.status;
    if (checkIsSignInPage(call.getResponseHeader("content-type"), path)) return SIGN_IN_REQUIRED;
    await files.write(path, call.response as Blob);
    return call.status;
  },
  address: async (path) => URL.createObjectURL(await blobAt(path)),
  releaseAddress: (address) => URL.revokeObjectURL(address),
};
