/** A write that ends early has the same reason as one that the browser refuses. */
const isWantOfRoom = (detail: unknown): boolean =>
  detail instanceof Error &&
  (detail.name === "QuotaExceededError" || detail.message.startsWith("Unknown write() failure"));

let wasRefused = false;

/**
 * The browser refuses a write when there is no room. The engine makes a plain I/O error of that; the reason goes to its
 * log only, which is set before the engine starts.
 */
export function listenForRefusals(): void {
  const error = (...details: readonly unknown[]) => {
    if (details.some(isWantOfRoom)) wasRefused = true;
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
