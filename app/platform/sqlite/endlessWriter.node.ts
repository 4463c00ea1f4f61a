import { sqlite } from ".";
import { setDataFolder } from "../dataFolder";

/** Run as a process of its own, to be killed: writes pairs of rows for ever and reports each pair once it is confirmed. */
const [folder = "", firstId = "0"] = process.argv.slice(-2);
setDataFolder(folder);
const database = await sqlite.open("kitchen.db");
await database.batch([["CREATE TABLE IF NOT EXISTS Answer (id INTEGER, half INTEGER, text TEXT)"]]);
for (let id = Number(firstId); ; id++) {
  const text = "x".repeat((id * 37) % 9_000);
  await database.batch([
    ["INSERT INTO Answer VALUES (?, 1, ?)", [id, text]],
    ["INSERT INTO Answer VALUES (?, 2, ?)", [id, text]],
  ]);
  process.send?.(id);
}
