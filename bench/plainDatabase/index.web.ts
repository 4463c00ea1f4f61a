export type { PlainDatabase, Step } from "./types";
import engineCode from "@sqlite.org/sqlite-wasm/sqlite3.wasm?url";
import type { PlainDatabase } from "./types";

interface Answer {
  readonly result?: never;
  readonly error?: string;
}

export async function openPlainDatabase(): Promise<PlainDatabase> {
  const worker = new Worker(new URL("./worker.web.ts", import.meta.url), { type: "module" });
  worker.postMessage(await WebAssembly.compileStreaming(fetch(engineCode)));
  const answer = () =>
    new Promise<never>((resolve, reject) => {
      worker.addEventListener("error", ({ message }) => reject(new Error(message)), { once: true });
      const settle = ({ data: { result, error } }: MessageEvent<Answer>) =>
        error === undefined ? resolve(result as never) : reject(new Error(error));
      worker.addEventListener("message", settle, { once: true });
    });
  // Each call waits for the one before, so that every answer belongs to its call. The worker's first two messages say
  // that the engine's code has arrived and that the database is open.
  let last: Promise<unknown> = answer().then(answer);
  const call = (method: keyof PlainDatabase) => (value?: unknown) => {
    const called = last.then(() => {
      worker.postMessage({ method, value });
      return answer();
    });
    last = called;
    return called;
  };
  return {
    execute: call("execute"),
    query: call("query"),
    hold: call("hold"),
    writeHeld: call("writeHeld"),
    holdSteps: call("holdSteps"),
    runSteps: call("runSteps"),
    async close() {
      await call("close")();
      worker.terminate();
    },
  };
}
