import initialise, { type Sqlite3Static } from "@sqlite.org/sqlite-wasm";
import engineCode from "@sqlite.org/sqlite-wasm/sqlite3.wasm?url";
import { expect, test, vi } from "vitest";
import { withoutFiles } from "./system.web";

test("two engines that start at the same moment draw different random numbers, and find no files", async () => {
  vi.spyOn(Date, "now").mockReturnValue(1_800_000_000_000);
  const code = await WebAssembly.compileStreaming(fetch(engineCode));
  const start = () =>
    (initialise as (options: object) => Promise<Sqlite3Static>)({
      instantiateWasm: (
        imports: WebAssembly.Imports,
        receive: (engine: WebAssembly.Instance) => void,
      ): void => receive(new WebAssembly.Instance(code, withoutFiles(imports, code))),
    });
  const [first, second] = [await start(), await start()];
  const draw = ({ oo1 }: Sqlite3Static) => new oo1.DB(":memory:").selectValue("SELECT hex(randomblob(16))");
  expect(draw(first)).not.toBe(draw(second));
  expect(() => new first.oo1.DB("/elsewhere.db")).toThrow("unable to open database file");
});
