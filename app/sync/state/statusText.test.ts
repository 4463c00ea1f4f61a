import { expect, it } from "vitest";
import { syncInfoReducer } from "../../state/syncInfo";
import { getSyncStatus } from "./statusText";

const idle = syncInfoReducer(undefined, { type: "INIT" });

it.each([
  ["offline, whatever else is set", { connectivityStatus: "none", syncingDown: true }, "NO INTERNET", true],
  [
    "out of reach with unsent rows",
    { serverStatus: "unreachable", recordUpload: 3, dirtyEventCount: 10 },
    "3/10 unsaved changes\nNO INTERNET",
    true,
  ],
  ["sending one row", { syncingUp: true, recordUpload: 1, dirtyEventCount: 1 }, "Saving 1 change...", false],
  [
    "sending rows for support too",
    { syncingUp: true, recordUpload: 3, dirtyEventCount: 1 },
    "Saving 1 change...",
    false,
  ],
  ["receiving after an error", { syncingDown: true, syncUpError: new Error() }, "Syncing Down...", false],
  ["after an error", { syncDownError: new Error() }, "ERROR", true],
] as const)("%s", (_name, fields, text, isProblem) => {
  expect(getSyncStatus({ ...idle, ...fields }, false)).toEqual({ text, isProblem });
});

it("has one line on a phone", () => {
  const info = { ...idle, serverStatus: "unreachable", dirtyEventCount: 3 } as const;
  expect(getSyncStatus(info, true).text).toBe("NO INTERNET");
});
