import type { SAHPoolUtil, Sqlite3Static } from "@sqlite.org/sqlite-wasm";
import { systemClock } from "../clock/system";
import { FilesRefusedError } from "../files/types";
import { createColumnReader, type ReadColumn } from "./columns.web";
import { startEngine, warmUp } from "./engine.web";
import { takeLock } from "./lock.web";
import { listenForRefusals } from "./refusals.web";
import { type BindRow, createRowBinder } from "./rowBinder.web";
import { DatabaseInUseError } from "./types";

const LONGEST_GOODBYE = 10_000;
const TRIES = 15;
const PAUSE_BETWEEN_TRIES = 200;

/** Free places that one opening can need: the database, its log, and the journals of a copy. */
const SPARE_FILES = 4;

const isHeldElsewhere = (error: unknown) =>
  error instanceof DOMException && error.name === "NoModificationAllowedError";

/** Some browsers lack what databases need of files, and some have it in name only. */
const lacksDatabaseFiles = (error: unknown) =>
  !("createSyncAccessHandle" in FileSystemFileHandle.prototype) ||
  (error instanceof DOMException && error.name === "NotSupportedError");

async function openPool(engine: Sqlite3Static): Promise<SAHPoolUtil> {
  const options = {
    name: "kevra-databases",
    directory: "databases",
    initialCapacity: 2 * SPARE_FILES,
    // Without this the engine deletes all databases when it cannot get hold of one of them.
    preserveOnInitFailure: true,
    forceReinitIfPreviouslyFailed: true,
  };
  for (let attempt = 1; ; attempt++) {
    try {
      return await engine.installOpfsSAHPoolVfs(options);
    } catch (error) {
      if (lacksDatabaseFiles(error))
        throw new FilesRefusedError("This browser has no files for databases", { cause: error });
      // A browser that was killed may hold single files a little longer than the lock.
      if (!isHeldElsewhere(error)) throw error;
      if (attempt === TRIES)
        throw new DatabaseInUseError("The files of the databases are held by another window");
      await new Promise<void>((resolve) => systemClock.setTimeout(resolve, PAUSE_BETWEEN_TRIES));
    }
  }
}

export interface Pool {
  readonly engine: Sqlite3Static;
  readonly files: SAHPoolUtil;
  readonly readColumn: ReadColumn;
  readonly bindRow: BindRow;
}

export async function openFiles(): Promise<Pool> {
  if (!("storage" in navigator && "getDirectory" in navigator.storage && "locks" in navigator))
    throw new Error(
      "This browser offers no private file system, or the page was not loaded over a safe connection",
    );
  listenForRefusals();
  const [engine] = await Promise.all([startEngine(), takeLock("kevra-databases", LONGEST_GOODBYE)]);
  const [files] = await Promise.all([openPool(engine), warmUp(engine)]);
  return {
    engine,
    files,
    readColumn: createColumnReader(engine),
    bindRow: createRowBinder(engine),
  };
}

/** A pool cannot grow while the engine works, so it is made large enough before. */
export const makeRoom = ({ files }: Pool): Promise<number> =>
  files.reserveMinimumCapacity(files.getFileNames().length + SPARE_FILES);
