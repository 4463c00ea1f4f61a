import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { openPlainDatabase } from "./plainDatabase";

// The baseline of a tap on an item, written by hand: one update, one reading and one rendering.

const database = await openPlainDatabase();
await database.execute("CREATE TABLE Item (id INTEGER PRIMARY KEY, answer INTEGER)");
await database.execute("INSERT INTO Item VALUES (1, 0)");

const root = createRoot(document.querySelector("#root") ?? document.body);

async function draw(): Promise<void> {
  const [row] = await database.query("SELECT answer FROM Item WHERE id = 1");
  flushSync(() =>
    root.render(
      <button role="checkbox" aria-label="Shelf 1" aria-checked={row?.[0] === 1} onClick={answer}>
        Shelf 1
      </button>,
    ),
  );
}

async function answer(): Promise<void> {
  await database.execute("UPDATE Item SET answer = 1 - answer WHERE id = 1");
  await draw();
}

await draw();
