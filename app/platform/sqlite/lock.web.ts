import { DatabaseInUseError } from "./types";

type Lock = "kevra-page" | "kevra-databases";

/**
 * Takes a lock that this page or worker keeps until its end, and waits for it no longer than given. Two are needed to
 * tell a second window from a reloaded page: a page gives up its lock at once when it goes, while its worker may first
 * end a long transaction.
 */
export const takeLock = (name: Lock, milliseconds: number): Promise<void> =>
  new Promise((resolve, reject) => {
    const signal = AbortSignal.timeout(milliseconds);
    const holdForEver = () => {
      resolve();
      return new Promise<never>(() => {});
    };
    navigator.locks
      .request(name, { signal }, holdForEver)
      .catch((error: unknown) =>
        reject(signal.aborted ? new DatabaseInUseError("The databases are open in another window") : error),
      );
  });

/** Resolves when whoever has the lock now has ended. */
export const untilReleased = (name: Lock): Promise<void> => navigator.locks.request(name, () => {});
