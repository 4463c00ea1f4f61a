import { existsSync, openAsBlob } from "node:fs";
import {
  appendFile,
  copyFile,
  mkdir,
  readdir,
  readFile,
  rename,
  rm,
  stat,
  writeFile,
} from "node:fs/promises";
import { dirname, join } from "node:path";
import { pathToFileURL } from "node:url";
import { dataFolder } from "../dataFolder";
import { beforeStorage } from "../faults";
import { onSilence } from "../silence";
import { partsOf } from "./paths";
import { checkIsSignInPage, SIGN_IN_REQUIRED } from "./signInPage";
import { type Files, LONGEST_SILENCE } from "./types";

export * from "./types";

const locate = (path: string) => join(dataFolder("files"), ...partsOf(path));
const locateForWriting = async (path: string) => {
  beforeStorage(`files ${path}`);
  await mkdir(dirname(locate(path)), { recursive: true });
  return locate(path);
};
let unfinished = 0;

/** Fills a file outside the folders that can be listed, and puts it into its place when it is whole. */
async function replace(path: string, fill: (temporary: string) => Promise<void>): Promise<void> {
  const target = await locateForWriting(path);
  const temporary = join(dataFolder("unfinishedFiles"), `${process.pid}-${unfinished++}`);
  try {
    await fill(temporary);
    await rename(temporary, target);
  } finally {
    await rm(temporary, { force: true });
  }
}

async function* listenTo(body: ReadableStream<Uint8Array> | null, onPart: () => void) {
  for await (const part of body ?? []) {
    onPart();
    yield part;
  }
}

export const files: Files = {
  exists: async (path) => existsSync(locate(path)),
  isFolder: async (path) => existsSync(locate(path)) && (await stat(locate(path))).isDirectory(),
  list: async (folder) => (await readdir(locate(folder))).sort(),
  size: async (path) => (await stat(locate(path))).size,
  async makeFolder(path) {
    await mkdir(locate(path), { recursive: true });
  },

  readText: (path) => readFile(locate(path), "utf8"),
  read: async (path) => new Uint8Array(await readFile(locate(path))),
  write: (path, content) =>
    replace(path, async (temporary) =>
      writeFile(temporary, content instanceof Blob ? await content.bytes() : content),
    ),
  append: async (path, text) => appendFile(await locateForWriting(path), text),

  async move(from, to) {
    const source = locate(from);
    await stat(source);
    const target = await locateForWriting(to);
    if (source === target) return;
    await rm(target, { recursive: true, force: true });
    await rename(source, target);
  },
  copy: (from, to) => replace(to, (temporary) => copyFile(locate(from), temporary)),
  async remove(path) {
    beforeStorage(`files ${path}`);
    await rm(locate(path), { recursive: true, force: true });
  },

  uploadSource: (path) => openAsBlob(locate(path)),
  async download(url, path) {
    const stop = new AbortController();
    const silence = onSilence(LONGEST_SILENCE, () => stop.abort());
    try {
      const { ok, status, headers, body } = await fetch(url, { signal: stop.signal });
      if (!ok) return status;
      if (checkIsSignInPage(headers.get("content-type"), path)) return SIGN_IN_REQUIRED;
      await replace(path, (temporary) => writeFile(temporary, listenTo(body, silence.broken)));
      return status;
    } finally {
      silence.stopWaiting();
    }
  },
  address: async (path) => pathToFileURL(locate(path)).href,
  releaseAddress: () => {},
};
