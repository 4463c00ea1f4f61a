import { type Ask, type Events, startEngine } from "./connection.web";
import { takeLock } from "./lock.web";
import { checkName } from "./names";
import { unpack } from "./protocol.web";
import { DatabaseInUseError, type SqlDatabase, type Sqlite } from "./types";

export * from "./types";

export const SUBQUERIES_KEEP_JSON = false;

/** Milliseconds in which a busy tablet lets go of the page that was there before. A second tab is told after them. */
const LONGEST_RELOAD = 3000;

let engine: Promise<Ask> | undefined;
let page: Promise<void> | undefined;

/** Without this mark the browser may delete everything when the device runs short of space. */
const keepFiles = () => void navigator.storage.persist().catch(() => false);

/**
 * Firefox shows people a question. Others decide by themselves, and may agree at a later start. Only the name tells them
 * apart, since all of them call the permission open.
 */
const asksPeople = navigator.userAgent.includes("Firefox/");

async function startOnce(events: Events): Promise<Ask> {
  if (!("locks" in navigator && "getDirectory" in navigator.storage))
    throw new Error("This browser gives no private files, or the page did not come over a safe connection");
  page ??= takeLock("kevra-page", LONGEST_RELOAD).catch((error: unknown) => {
    page = undefined;
    throw error;
  });
  if (!asksPeople) keepFiles();
  return startEngine(events, page);
}

function getEngine(onRun = () => {}): Promise<Ask> {
  if (engine) return engine;
  const forget = () => {
    if (engine === starting) engine = undefined;
  };
  const starting = startOnce({ onRun, onStop: forget });
  starting.catch(forget);
  engine = starting;
  return starting;
}

/**
 * Starts the engine before anybody needs it. Resolves when it runs beside the page, which until then must not be busy, or
 * when it failed: that is told to whoever asks for a database.
 */
export const startEarly = (): Promise<void> =>
  new Promise((resolve) => {
    getEngine(resolve).catch(() => resolve());
  });

const open = new Map<string, Promise<SqlDatabase>>();

/**
 * Browsers end an engine now and then, to save memory for one. What it was doing has failed then, and may be there or not,
 * so nothing is done again by itself. The next call starts a new engine, which opens the file.
 */
async function openDatabase(name: string): Promise<SqlDatabase> {
  let closed: Promise<void> | undefined;
  const ask: Ask = (method, ...args) =>
    closed ? Promise.reject(new Error(`${name} is closed`)) : getEngine().then((run) => run(method, ...args));
  await ask("open", name);
  return {
    batch: async (statements, durability = "FULL") =>
      (await ask("batch", name, statements, durability)).map(unpack),
    writeRows: (batches, durability = "FULL") => ask("writeRows", name, batches, durability),
    copyTo: async (target) => ask("copy", name, closedName(target)),
    close() {
      if (!closed) {
        open.delete(name);
        closed = closeFile(name);
      }
      return closed;
    },
  };
}

/** The end of an engine closes its files, too. */
async function closeFile(name: string): Promise<void> {
  const holder = engine;
  try {
    const ask = await holder;
    await ask?.("close", name);
  } catch (error) {
    if (engine === holder) throw error;
  }
}

function closedName(name: string): string {
  if (open.has(checkName(name))) throw new DatabaseInUseError(`${name} is open`);
  return name;
}

export const sqlite: Sqlite = {
  async open(name) {
    const known = open.get(checkName(name));
    if (known) return known;
    const opening = openDatabase(name);
    open.set(name, opening);
    opening.catch(() => open.get(name) === opening && open.delete(name));
    return opening;
  },
  list: async () => (await getEngine())("list"),
  exists: async (name) => (await sqlite.list()).includes(checkName(name)),
  move: async (from, to) => (await getEngine())("move", closedName(from), closedName(to)),
  copy: async (from, to) => (await getEngine())("copy", closedName(from), closedName(to)),
  remove: async (name) => (await getEngine())("remove", closedName(name)),
  bytes: async (name) => (await getEngine())("bytes", closedName(name)),
  askToKeep: asksPeople ? keepFiles : undefined,
};
