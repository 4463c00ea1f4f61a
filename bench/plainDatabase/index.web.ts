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
  // One after the other, so that each answer finds its call.
  // The engine says that it has its code, and then the worker that its database is open.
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
