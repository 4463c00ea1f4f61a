import { inject, vi } from "vitest";
import { moveToMorning } from "./clock";

declare module "vitest" {
  interface ProvidedContext {
    /** Milliseconds after which a test no longer waits for something. */
    readonly patience: number;
  }
}

moveToMorning();

// Nobody answers at this address, so a test only reaches servers that it has started. The application reads it when it
// is loaded, so nothing above may import more of the application than the clock.
Object.assign(globalThis, { __SERVER_URL__: "http://localhost:1" });
// The application expects some services of a local server at port 4300, where `npm start` may be running.
const { fetch } = globalThis;
globalThis.fetch = (input, init) => {
  const isOthers = new URL(new Request(input).url).port === "4300";
  return isOthers ? Promise.reject(new TypeError("fetch failed")) : fetch(input, init);
};

// `vi.waitFor` has no setting for its own limit of one second.
const { waitFor } = vi;
vi.waitFor = (check) => waitFor(check, { timeout: inject("patience") });
