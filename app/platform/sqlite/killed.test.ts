import { fork } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import { afterAll, expect, test } from "vitest";
import { extensionsFor } from "../../../vite.shared";
import { setDataFolder } from "../dataFolder";
import { DatabaseInUseError, sqlite } from ".";

const folder = mkdtempSync(join(tmpdir(), "kevra-killed-"));
afterAll(() => rmSync(folder, { recursive: true, force: true }));

/** Node itself does not find modules by platform. */
const starter = join(folder, "start.mjs");
const options = { configFile: false, logLevel: "silent", resolve: { extensions: extensionsFor("node") } };
writeFileSync(
  starter,
  `import { runnerImport } from ${JSON.stringify(import.meta.resolve("vite"))};
await runnerImport(${JSON.stringify(fileURLToPath(new URL("endlessWriter.node.ts", import.meta.url)))}, ${JSON.stringify(options)});`,
);

test("a process killed while writing leaves a whole file with all that was confirmed", async () => {
  setDataFolder(folder);
  let confirmed = -1;
  for (let round = 1; round <= 3; round++) {
    const writer = fork(starter, [folder, String(confirmed + 1_000)]);
    const enough = confirmed + 1_000 + round * 40;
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
    expect(last?.rows[0]?.id).toBeGreaterThanOrEqual(confirmed);
  }
}, 30_000);
