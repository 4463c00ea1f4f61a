import { expect, test, vi } from "vitest";
import type { Sqlite } from "./types";

/** The facility as another page of the application has it, and the sudden end of that page. */
function openPage(): Promise<{ sqlite: Sqlite; kill: () => void }> {
  const address = import.meta.url.replace(/[^/]*$/, "index.web.ts");
  const frame = document.createElement("iframe");
  // A document with an address of its own, in which nothing of the application runs yet.
  frame.src = "/package.json";
  return new Promise((resolve) => {
    frame.addEventListener("load", () => {
      const script = frame.contentDocument!.createElement("script");
      script.type = "module";
      script.textContent = `import { sqlite } from "${address}";
        frameElement.dispatchEvent(new CustomEvent("running", { detail: sqlite }));`;
      frame.contentDocument!.documentElement.append(script);
    });
    frame.addEventListener("running", (event) => {
      resolve({ sqlite: (event as CustomEvent<Sqlite>).detail, kill: () => frame.remove() });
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

test("a second page is told that the databases are open elsewhere, and gets them when the first one goes", async () => {
  const first = await openPage();
  await openDatabase(first, "shared.db");
  const second = await openPage();
  await expect(second.sqlite.open("shared.db")).rejects.toMatchObject({ name: "DatabaseInUseError" });
  first.kill();
  const database = await openDatabase(second, "shared.db");
  expect(await database.batch([["SELECT 1 AS one"]])).toEqual([{ rows: [{ one: 1 }], rowsAffected: 0 }]);
  second.kill();
});
