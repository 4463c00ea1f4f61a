import engineCode from "@sqlite.org/sqlite-wasm/sqlite3.wasm?url";
import { createError } from "./failures";
import { untilReleased } from "./lock.web";
import { type Answer, type Engine, type Failure, type Greeting, type Request } from "./protocol.web";

/** Calls a function of the worker. Each call is one message, and calls run in their order. */
export type Ask = <M extends keyof Engine>(
  method: M,
  ...args: Parameters<Engine[M]>
) => Promise<Awaited<ReturnType<Engine[M]>>>;

const errorFrom = ({ error, kind }: Failure) => createError(kind, error);

export interface Events {
  readonly onRun: () => void;
  readonly onStop: () => void;
}

/**
 * The engine lives in a worker: only there does a browser give direct access to files. It starts while the page still
 * asks whether it may, and ends when it may not.
 */
export function startEngine({ onRun, onStop }: Events, permission: Promise<void>): Promise<Ask> {
  const worker = new Worker(new URL("./worker.web.ts", import.meta.url), { type: "module" });
  const waiting = new Map<number, { resolve(result: unknown): void; reject(error: Error): void }>();
  let lastId = 0;
  let stopped: Error | undefined;

  // Until the engine runs, it has nothing to finish.
  let end = () => worker.terminate();
  // Safari keeps a page that was left, with its worker, and no other page could open the databases. They are let go of once the
  // page has been hidden, which comes after this event: it still saves then.
  addEventListener("pagehide", ({ persisted }) => {
    if (persisted) document.addEventListener("visibilitychange", () => end(), { once: true });
  });

  return new Promise<Ask>((resolve, reject) => {
    const stop = (error: Error) => {
      // One end can be told several times, and by then the next engine may be at work.
      if (stopped) return;
      stopped = error;
      worker.terminate();
      onStop();
      reject(error);
      for (const call of waiting.values()) call.reject(error);
      waiting.clear();
    };
    const ask = (method: keyof Engine, ...args: unknown[]) =>
      new Promise<unknown>((succeed, fail) => {
        if (stopped) return fail(stopped);
        const id = ++lastId;
        waiting.set(id, { resolve: succeed, reject: fail });
        worker.postMessage({ id, method, args } as Request);
      });
    const begin = async () => {
      await permission;
      end = () => void ask("end").catch(() => {});
      resolve(ask as Ask);
      // A worker can also end without a word. Safari gives up this wait when the page is left.
      untilReleased("kevra-databases").then(
        () => stop(new Error("The database engine has ended")),
        () => {},
      );
    };
    permission.catch(stop);
    // A browser keeps what a page has compiled for the next time it is loaded, but not what a worker has.
    WebAssembly.compileStreaming(fetch(engineCode)).then((code) => worker.postMessage(code), stop);
    worker.addEventListener("error", (event) =>
      stop(new Error(`The database engine has stopped: ${event.message || "it could not be loaded"}`)),
    );
    worker.addEventListener("message", ({ data }: MessageEvent<Greeting | Answer>) => {
      if ("ready" in data) return data.ready ? void begin() : onRun();
      if (!("id" in data)) return stop(errorFrom(data));
      const call = waiting.get(data.id);
      waiting.delete(data.id);
      if ("result" in data) call?.resolve(data.result);
      else call?.reject(errorFrom(data));
    });
  });
}
