import { afterEach, inject, vi } from "vitest";
import { messageTimer } from "../components/messageTimer";
import { systemClock } from "../platform/clock/system";

// Lets `drawScreen` answer what screens ask of the device. Without it, the module works as usual.
vi.mock("../graphql/execution", { spy: true });

// The text on the screen mostly tells why something was not found: a refusal, a question, another page.
afterEach(({ task }) => {
  if (task.result?.state === "fail") console.log(`On the screen then:\n${document.body.innerText}`);
});

// Chromium only draws one of several pages, and the others are never idle. So they do without, as in Safari.
Reflect.deleteProperty(window, "requestIdleCallback");

// Safari can't read a stream in a loop. Workers have globals of their own, and can do it here all the same.
for (const name of ["values", Symbol.asyncIterator]) Reflect.deleteProperty(ReadableStream.prototype, name);

// Messages disappear after some seconds, and a busy machine may need longer than that until a test looks. Where a test
// drives the clock, they have their own time.
const real = { ...systemClock };
const { start } = messageTimer;
messageTimer.start = (hide, milliseconds) => {
  const isDriven = vi.isFakeTimers() || systemClock.setTimeout !== real.setTimeout;
  return start(hide, isDriven ? milliseconds : Math.max(milliseconds, inject("patience")));
};

/** Clears the storage, which the tests of all files share. */
const emptyStorage = async (): Promise<void> => {
  localStorage.clear();
  for (const { name = "" } of await indexedDB.databases()) indexedDB.deleteDatabase(name);
  const files = await navigator.storage.getDirectory();
  for await (const name of files.keys()) await files.removeEntry(name, { recursive: true });
};
// Waits for the page and workers of the last file, which the application would take for another tab.
for (const name of ["kevra-page", "kevra-databases"]) await navigator.locks.request(name, () => {});
await vi.waitFor(emptyStorage);
