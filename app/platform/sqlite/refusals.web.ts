/** A write that ends early has the same reason as one that the browser refuses. */
const isWantOfRoom = (detail: unknown): boolean =>
  detail instanceof Error &&
  (detail.name === "QuotaExceededError" || detail.message.startsWith("Unknown write() failure"));

/** Safari has a process for the files of all pages. When it ends that one to save memory, they stay closed. */
const isClosedFile = (detail: unknown): boolean =>
  detail instanceof DOMException && detail.name === "InvalidStateError";

let wasRefused = false;
let wasClosed = false;

/**
 * The browser refuses a write when there is no room. The engine makes a plain I/O error of that; the reason goes to its
 * log only, which is set before the engine starts.
 */
export function listenForRefusals(): void {
  const error = (...details: readonly unknown[]) => {
    if (details.some(isWantOfRoom)) wasRefused = true;
    if (details.some(isClosedFile)) wasClosed = true;
    console.error(...details);
  };
  Object.assign(self, { sqlite3ApiConfig: { error } });
}

/** Whether this failure, or the log since the last one, speaks of missing room. */
export function isForWantOfRoom(failure: unknown): boolean {
  const isIt = wasRefused || isWantOfRoom(failure);
  wasRefused = false;
  return isIt;
}

/** Whether this failure or the log speaks of files that the browser has closed. They can be opened only anew. */
export const areFilesClosed = (failure?: unknown): boolean => wasClosed || isClosedFile(failure);
