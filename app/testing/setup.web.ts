import { afterEach, inject, vi } from "vitest";
import { systemClock } from "../platform/clock/system";

// `drawScreen` answers what screens ask of the device. Without it this is what it always is.
vi.mock("../graphql/execution", { spy: true });

// Why a button never came mostly stands on the screen: a refusal, a question, another page.
afterEach(({ task }) => {
  if (task.result?.state === "fail") console.log(`On the screen then:\n${document.body.innerText}`);
});

// Of several pages Chromium draws one, and the others are never idle. Long lists draw their further rows when they are.
window.requestIdleCallback = (callback) =>
  window.setTimeout(() => callback({ didTimeout: false, timeRemaining: () => 50 }), 1);
window.cancelIdleCallback = (handle) => window.clearTimeout(handle);

// Messages go after some seconds. A busy machine may need longer than that until a test looks at them.
const real = { ...systemClock };
const isMessage = (delay: number) => delay >= 4000 && delay <= 8000;
Object.assign(systemClock, {
  setTimeout: (work: () => void, delay: number) =>
    real.setTimeout(work, isMessage(delay) ? inject("patience") : delay),
});

/** The tests of another file have used the same storage before. */
const emptyStorage = async (): Promise<void> => {
  localStorage.clear();
  for (const { name = "" } of await indexedDB.databases()) indexedDB.deleteDatabase(name);
  const files = await navigator.storage.getDirectory();
  for await (const name of files.keys()) await files.removeEntry(name, { recursive: true });
};
// Its page or a worker of theirs may still be there, which the application would take for a second window.
for (const name of ["kevra-page", "kevra-databases"]) await navigator.locks.request(name, () => {});
await vi.waitFor(emptyStorage);
