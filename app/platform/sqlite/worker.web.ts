import { WebDatabase } from "./database.web";
import { kindOf, kindOfCode } from "./failures";
import { COMPANIONS, isCompanion } from "./names";
import { makeRoom, openFiles, type Pool } from "./pool.web";
import type { Answer, Engine, Failure, Greeting, Request } from "./protocol.web";
import { areFilesClosed, isForWantOfRoom } from "./refusals.web";

const HEADER = new TextEncoder().encode("SQLite format 3\0");

/** The pool takes only what begins like a database. Of a damaged one the rest is still worth keeping. */
function withHeader(content: Uint8Array<ArrayBuffer>): Uint8Array<ArrayBuffer> {
  const isDatabase =
    content.length > 0 && content.length % 512 === 0 && HEADER.every((byte, at) => byte === content[at]);
  if (isDatabase) return content;
  const whole = new Uint8Array(Math.max(1, Math.ceil(content.length / 512)) * 512);
  whole.set(content);
  whole.set(HEADER);
  return whole;
}

function createEngine(pool: Pool): Engine {
  const { files } = pool;
  const open = new Map<string, WebDatabase>();
  /** The page may have opened it in an engine that has ended since. */
  const database = (name: string) => {
    const found = open.get(name) ?? new WebDatabase(pool, name);
    open.set(name, found);
    return found;
  };

  const remove = (name: string) => {
    // The database last: cut off before that, the next removal still finds it in the list.
    for (const ending of [...COMPANIONS, ""]) files.unlink(`/${name}${ending}`);
  };

  /** The file as it lies, with all that was written. Nothing else runs between the two steps. */
  const contentOf = (name: string) => {
    const held = open.get(name);
    if (held) held.foldLogIn();
    else if (files.getFileNames().includes(`/${name}-wal`)) {
      try {
        new WebDatabase(pool, name).close();
      } catch {
        // A damaged file is handed over as it lies.
      }
    }
    return files.exportFile(`/${name}`) as Uint8Array<ArrayBuffer>;
  };

  /** The pool cannot give a file another name. A new file gets its name when all of it is there. */
  const copy = async (from: string, to: string) => {
    await makeRoom(pool);
    const content = contentOf(from);
    remove(to);
    await files.importDb(`/${to}`, withHeader(content));
  };

  return {
    async open(name) {
      await makeRoom(pool);
      database(name);
    },
    batch: (name, statements, durability) => database(name).batch(statements, durability),
    writeRows: (name, batches, durability) => database(name).writeRows(batches, durability),
    close(name) {
      open.get(name)?.close();
      open.delete(name);
    },
    list: () =>
      files
        .getFileNames()
        .map((path) => path.slice(1))
        .filter((name) => !isCompanion(name))
        .sort(),
    copy,
    async move(from, to) {
      await copy(from, to);
      remove(from);
    },
    remove,
    async bytes(name) {
      await makeRoom(pool);
      return contentOf(name);
    },
    end: () => self.close(),
  };
}

function failure(error: unknown): Failure {
  const code = error instanceof Error && "resultCode" in error ? Number(error.resultCode) : 0;
  const kind = kindOf(error) ?? (isForWantOfRoom(error) ? "full" : kindOfCode(code));
  return { error: error instanceof Error ? error.message : String(error), kind };
}

async function perform(engine: Engine, { id, method, args }: Request): Promise<Answer | Failure> {
  try {
    const run = engine[method] as (...given: typeof args) => unknown;
    const result = await run(...args);
    // Closing a database gives no error then, and the next call would fail.
    if (areFilesClosed()) throw new Error("The browser has closed the files of the databases");
    return { id, result };
  } catch (error) {
    return areFilesClosed(error) ? failure(error) : { id, ...failure(error) };
  }
}

function serve(engine: Engine): Greeting {
  self.addEventListener("message", (event: MessageEvent<Request>) => {
    void perform(engine, event.data).then((answer) => {
      self.postMessage(answer);
      // With such an answer all that still waits here has failed, so it must not run any more.
      if (!("id" in answer)) self.close();
    });
  });
  return { ready: true };
}

void openFiles()
  .then(createEngine)
  .then(serve)
  .catch(failure)
  .then((greeting) => self.postMessage(greeting));
