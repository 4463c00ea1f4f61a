import { expect, test } from "vitest";
import { sqlite } from ".";
import { packRows } from "./manyRows.native";

test("devices hand rows to the engine as one text, which it takes apart again", async () => {
  const database = await sqlite.open("packed.db");
  await database.batch([["CREATE TABLE Reading (id INTEGER PRIMARY KEY, value REAL, note TEXT)"]]);
  const rows = [
    [1, 2.5, 'It\'s "hot" 🍮'],
    [2 ** 40, null, ""],
  ];
  const { sql, runs } = packRows({
    sql: "INSERT INTO Reading VALUES (?, ?, ?) ON CONFLICT (id) DO UPDATE SET value = excluded.value",
    rows,
  });
  expect(runs).toHaveLength(1);
  await database.batch(runs.map((values) => [sql, values]));
  const [stored] = await database.batch([["SELECT * FROM Reading"]]);
  expect(stored?.rows.map((row) => Object.values(row))).toEqual(rows);

  const update = { sql: "UPDATE Reading SET value = ? WHERE id = ?", rows: [[3, 1]] };
  expect(packRows(update)).toEqual({ sql: update.sql, runs: update.rows });
  await database.close();
  await sqlite.remove("packed.db");
});
