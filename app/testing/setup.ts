import { inject, vi } from "vitest";
import { moveToMorning } from "./clock";

declare module "vitest" {
  interface ProvidedContext {
    /** Milliseconds until something that should happen is given up. */
    readonly patience: number;
  }
}

moveToMorning();

// A test reaches only servers that it started, whatever runs on this machine. Nobody ever answers here. The application
// reads the address when it is loaded, so nothing above imports more of it than the clock.
Object.assign(globalThis, { __SERVER_URL__: "http://localhost:1" });
// Of a location's own server the application takes some services to be at the port where `npm start` has them.
const { fetch } = globalThis;
globalThis.fetch = (input, init) => {
  const isOthers = new URL(new Request(input).url).port === "4300";
  return isOthers ? Promise.reject(new TypeError("fetch failed")) : fetch(input, init);
};

// It knows no setting for its own limit, which is one second.
const { waitFor } = vi;
vi.waitFor = (check) => waitFor(check, { timeout: inject("patience") });
