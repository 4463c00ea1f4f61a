import { once } from "node:events";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, expect, test } from "vitest";
import { DatabaseInUseError, sqlite } from ".";
import { forkModule } from "../../testing/forkModule.node";
import { setDataFolder } from "../dataFolder";

const folder = mkdtempSync(join(tmpdir(), "kevra-killed-"));
afterAll(() => rmSync(folder, { recursive: true, force: true }));

test("a process killed while writing leaves a whole file with all that was confirmed", async () => {
  setDataFolder(folder);
  let firstId = 0;
  for (let round = 1; round <= 3; round++) {
    const writer = forkModule(new URL("endlessWriter.node.ts", import.meta.url), folder, String(firstId));
    let confirmed = -1;
    const enough = firstId + round * 40;
    await new Promise<void>((resolve, reject) => {
      writer.on("message", (id: number) => {
        confirmed = id;
        if (id >= enough) resolve();
      });
      writer.on("exit", () => reject(new Error("The writer ended by itself")));
    });
    if (round === 1) await expect(sqlite.open("kitchen.db")).rejects.toThrow(DatabaseInUseError);
    writer.kill("SIGKILL");
    await once(writer, "exit");

    const database = await sqlite.open("kitchen.db");
    const [integrity, halves, last] = await database.batch([
      ["PRAGMA integrity_check"],
      ["SELECT id FROM Answer GROUP BY id HAVING count(*) <> 2"],
      ["SELECT max(id) AS id, count(DISTINCT id) AS pairs FROM Answer"],
    ]);
    await database.close();
    expect(integrity?.rows).toEqual([{ integrity_check: "ok" }]);
    expect(halves?.rows).toEqual([]);
    const lastId = Number(last?.rows[0]?.id);
    expect(lastId).toBeGreaterThanOrEqual(confirmed);
    // On a busy machine the writer may have written far more than was heard of.
    firstId = lastId + 1;
  }
});
