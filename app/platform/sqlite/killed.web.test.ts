import { expect, test, vi } from "vitest";
import type { Sqlite } from "./types";

/** Runs in the engine's worker. A browser that ends its process for files closes them all in this way. */
const CLOSE_WHEN_TOLD = `
  const { createSyncAccessHandle } = FileSystemFileHandle.prototype;
  FileSystemFileHandle.prototype.createSyncAccessHandle = async function () {
    const file = await createSyncAccessHandle.call(this);
    addEventListener("message", ({ data }) => data === "close files" && file.close());
    return file;
  };`;

interface Page {
  readonly sqlite: Sqlite;
  readonly kill: () => void;
  /** As in Safari, which keeps the page. */
  readonly leave: () => void;
  /** The engine's worker, the latest one last. */
  readonly workers: readonly Worker[];
}

/** The facility as another page of the application has it, and the sudden end of that page. */
function openPage(): Promise<Page> {
  const address = import.meta.url.replace(/[^/]*$/, "index.web.ts");
  const frame = document.createElement("iframe");
  // A document with an address of its own, in which nothing of the application runs yet.
  frame.src = "/package.json";
  const workers: Worker[] = [];
  return new Promise((resolve) => {
    frame.addEventListener("load", () => {
      const view = frame.contentWindow as Window & typeof globalThis;
      view.Worker = class extends view.Worker {
        constructor(program: string | URL, options?: WorkerOptions) {
          const text = `import ${JSON.stringify(program)};${CLOSE_WHEN_TOLD}`;
          super(URL.createObjectURL(new Blob([text], { type: "text/javascript" })), options);
          workers.push(this);
        }
      };
      const script = frame.contentDocument!.createElement("script");
      script.type = "module";
      script.textContent = `import { sqlite } from "${address}";
        frameElement.dispatchEvent(new CustomEvent("running", { detail: sqlite }));`;
      frame.contentDocument!.documentElement.append(script);
    });
    frame.addEventListener("running", (event) => {
      const leave = () => {
        frame.contentWindow?.dispatchEvent(new PageTransitionEvent("pagehide", { persisted: true }));
        frame.contentDocument?.dispatchEvent(new Event("visibilitychange"));
      };
      resolve({ sqlite: (event as CustomEvent<Sqlite>).detail, kill: () => frame.remove(), leave, workers });
    });
    document.body.append(frame);
  });
}

/** The browser takes a moment to see that the page before it is gone. */
const openDatabase = ({ sqlite }: { readonly sqlite: Sqlite }, name: string) =>
  vi.waitFor(() => sqlite.open(name));

test("a page killed while writing leaves a whole file with all that was confirmed", async () => {
  let confirmed = 0;
  for (let round = 1; round <= 3; round++) {
    const page = await openPage();
    const database = await openDatabase(page, "killed.db");
    await database.batch([["CREATE TABLE IF NOT EXISTS Answer (id INTEGER, half INTEGER, text TEXT)"]]);
    const enough = confirmed + round * 15;
    await new Promise<void>((resolve) => {
      for (let id = confirmed + 1; id < enough + 20; id++) {
        const text = "x".repeat((id * 37) % 9_000);
        void database
          .batch([
            ["INSERT INTO Answer VALUES (?, 1, ?)", [id, text]],
            ["INSERT INTO Answer VALUES (?, 2, ?)", [id, text]],
          ])
          .then(() => {
            confirmed = id;
            if (id === enough) resolve();
          });
      }
    });
    page.kill();

    const next = await openPage();
    const reopened = await openDatabase(next, "killed.db");
    const [integrity, halves, last] = await reopened.batch([
      ["PRAGMA integrity_check"],
      ["SELECT id FROM Answer GROUP BY id HAVING count(*) <> 2"],
      ["SELECT max(id) AS id, count(DISTINCT id) AS pairs FROM Answer"],
    ]);
    expect(integrity?.rows).toEqual([{ integrity_check: "ok" }]);
    expect(halves?.rows).toEqual([]);
    const stored = last?.rows[0];
    expect(stored?.id).toBe(stored?.pairs);
    expect(stored?.id).toBeGreaterThanOrEqual(confirmed);
    confirmed = Number(stored?.id);
    next.kill();
  }
});

test("a page that is left and kept by the browser finishes its writes, and lets go of the databases", async () => {
  const page = await openPage();
  const database = await openDatabase(page, "kept.db");
  await database.batch([["CREATE TABLE Answer (text TEXT)"]]);
  const writes = Array.from({ length: 20 }, () =>
    database.batch([["INSERT INTO Answer VALUES (?)", ["x".repeat(5_000)]]]),
  );
  await writes[0];
  page.leave();
  const held = async () => (await navigator.locks.query()).held?.map(({ name }) => name);
  await expect.poll(held).not.toContain("kevra-databases");
  page.kill();

  const next = await openPage();
  const reopened = await openDatabase(next, "kept.db");
  const [stored] = await reopened.batch([["SELECT count(*) AS count FROM Answer"]]);
  expect(stored?.rows).toEqual([{ count: writes.length }]);
  next.kill();
});

test("a second page is told that the databases are open elsewhere, and gets them when the first one goes", async () => {
  const first = await openPage();
  await openDatabase(first, "shared.db");
  const second = await openPage();
  // A busy browser may fail to load a worker. Whoever got the databases would keep them, and never be refused.
  await vi.waitFor(() =>
    expect(second.sqlite.open("shared.db")).rejects.toMatchObject({ name: "DatabaseInUseError" }),
  );
  first.kill();
  const database = await openDatabase(second, "shared.db");
  expect(await database.batch([["SELECT 1 AS one"]])).toEqual([{ rows: [{ one: 1 }], rowsAffected: 0 }]);
  second.kill();
});

const ENDS: Record<string, (worker?: Worker) => void> = {
  "ends without a word": (worker) => worker?.terminate(),
  "tells its end several times": (worker) => {
    for (let time = 1; time <= 3; time++) worker?.dispatchEvent(new ErrorEvent("error"));
  },
  "has lost its files": (worker) => worker?.postMessage("close files"),
};

test.each(Object.keys(ENDS))("open databases go on after an engine that %s", async (end) => {
  const page = await openPage();
  const open = async (name: string) => {
    const database = await openDatabase(page, name);
    await database.batch([["DROP TABLE IF EXISTS Answer"], ["CREATE TABLE Answer (id INTEGER, text TEXT)"]]);
    return { database, confirmed: new Set<number>() };
  };
  const kitchen = await open("kitchen.db");
  const bar = await open("bar.db");
  const old = await open("old.db");

  let lastId = 0;
  const insert = "INSERT INTO Answer VALUES (?, ?)";
  const write = () => {
    const id = ++lastId;
    const half = [id, "x".repeat(5_000)];
    return [
      kitchen.database
        .batch([
          [insert, half],
          [insert, half],
        ])
        .then(() => kitchen.confirmed.add(id)),
      bar.database.writeRows([{ sql: insert, rows: [half, half] }]).then(() => bar.confirmed.add(id)),
    ];
  };
  let closing: Promise<void> | undefined;
  for (let round = 1; round <= 3; round++) {
    const before = Array.from({ length: 10 }, write).flat();
    await before[0];
    ENDS[end]?.(page.workers.at(-1));
    closing ??= old.database.close();
    const results = await Promise.allSettled([
      ...before,
      ...Array.from({ length: 10 }, write).flat(),
      kitchen.database.copyTo("copy.db"),
    ]);
    expect(results.map(({ status }) => status)).toContain("rejected");
  }

  await Promise.all([...write(), closing]);
  for (const { database, confirmed } of [kitchen, bar]) {
    const [integrity, wrong, stored] = await database.batch([
      ["PRAGMA integrity_check"],
      ["SELECT id FROM Answer GROUP BY id HAVING count(*) <> 2"],
      ["SELECT DISTINCT id FROM Answer"],
    ]);
    expect([integrity?.rows, wrong?.rows]).toEqual([[{ integrity_check: "ok" }], []]);
    expect(stored?.rows.map(({ id }) => id)).toEqual(expect.arrayContaining([...confirmed]));
  }
  await page.sqlite.remove("old.db");
  page.kill();
});

test("a database that is closed after the browser has closed its files opens again at once", async () => {
  const page = await openPage();
  const database = await openDatabase(page, "left.db");
  await database.batch([["CREATE TABLE Answer (text TEXT)"]]);
  ENDS["has lost its files"]?.(page.workers.at(-1));
  await database.close();
  const again = await page.sqlite.open("left.db");
  expect(await again.batch([["SELECT * FROM Answer"]])).toEqual([{ rows: [], rowsAffected: 0 }]);
  page.kill();
});
