import initialise, { type Sqlite3Static } from "@sqlite.org/sqlite-wasm";
import { systemClock } from "../clock/system";
import type { Greeting } from "./protocol.web";

/** Options of the library that its types lack. */
type Initialise = (options: {
  instantiateWasm(imports: WebAssembly.Imports, receive: (engine: WebAssembly.Instance) => void): void;
}) => Promise<Sqlite3Static>;

/** The page began to compile the engine before this worker was there, and hands it over as the first message. */
const receiveCode = () =>
  new Promise<WebAssembly.Module>((resolve) => {
    const receive = ({ data }: MessageEvent<WebAssembly.Module>) => resolve(data);
    self.addEventListener("message", receive, { once: true });
  });

/** Statements similar to those of the first screen. */
const FIRST_WORK = [
  "CREATE TABLE a (b TEXT PRIMARY KEY, c)",
  "INSERT INTO a VALUES ('b', 1)",
  "SELECT count(*), max(c), ifnull(min(b), 0) FROM a WHERE b LIKE '%b'",
  `SELECT json_group_array(json_array(a.b, d.c) ORDER BY d.c) FROM a LEFT JOIN a d ON d.b = a.b
   WHERE a.b IN (SELECT value FROM json_each('[1]'))`,
];

/**
 * The browser makes machine code of each part of the engine at its first use, which takes longer than that use. So the
 * engine works a little, step by step, while the browser opens the files.
 */
export async function warmUp({ oo1 }: Sqlite3Static): Promise<void> {
  const nowhere = new oo1.DB(":memory:");
  for (const sql of FIRST_WORK) {
    nowhere.exec(sql);
    await new Promise<void>((resolve) => systemClock.setTimeout(resolve, 0));
  }
  nowhere.close();
}

export async function startEngine(): Promise<Sqlite3Static> {
  const code = await receiveCode();
  self.postMessage({ ready: false } satisfies Greeting);
  return (initialise as Initialise)({
    // Synchronous, since the library would wait for ever if the engine failed later.
    instantiateWasm: (imports, receive) => receive(new WebAssembly.Instance(code, imports)),
  });
}
