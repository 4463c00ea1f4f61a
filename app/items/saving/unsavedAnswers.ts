import { useCallback, useEffect, useSyncExternalStore } from "react";
import { leaving } from "../../auth/login/leaving";
import { logLists } from "../../core/logging";
import { STORAGE_KEY } from "../../core/storageKeys";
import { appState } from "../../platform/appState";
import { clock, type TimerHandle } from "../../platform/clock";
import { keyValue } from "../../platform/keyValue";
import type { CommitOptions, ItemChanges } from "./types";

// Answers between the person's hand and the database. They are kept here and not in the rows, which come and go while
// a list scrolls; what takes more than one tap or key also outlives the page, and so does what could not be written.

interface UnsavedAnswer {
  readonly changes: ItemChanges;
  readonly options?: CommitOptions;
  /** "waiting" for more taps or keys, "failed" for another try. */
  readonly state: "waiting" | "saving" | "failed";
}

const answers = new Map<string, UnsavedAnswer>();

interface Waiting {
  readonly save: () => void;
  readonly timer?: TimerHandle;
}
const waiting = new Map<string, Waiting>();

/** By item: an answer draws one row again. */
const listeners = new Map<string, Set<() => void>>();

const tell = (itemId: string): void => {
  for (const listener of listeners.get(itemId) ?? []) listener();
};

/** A single tap is quickly done again. */
export const tookSteps = ({ resultText, resultIds, photos }: ItemChanges): boolean =>
  resultText !== undefined || resultIds !== undefined || Boolean(photos?.some(({ photoPath }) => photoPath));

const outlivesPage = ({ changes, state }: UnsavedAnswer): boolean => state === "failed" || tookSteps(changes);

const set = (itemId: string, answer: UnsavedAnswer | undefined): void => {
  const before = answers.get(itemId);
  if (answer) answers.set(itemId, answer);
  else answers.delete(itemId);
  tell(itemId);
  if ([before, answer].some((one) => one && outlivesPage(one))) void store();
};

const store = async (): Promise<void> => {
  try {
    // What an earlier page left is not overwritten before it was read.
    await restoreAnswers();
    const kept = [...answers].filter(([, answer]) => outlivesPage(answer));
    const changes = kept.map(([itemId, answer]) => [itemId, answer.changes]);
    await keyValue.set(STORAGE_KEY.UNSAVED_ANSWERS, JSON.stringify(changes));
  } catch (error) {
    logLists.error("UNSAVED_ANSWERS_NOT_STORED", error);
  }
};

const subscribe = (itemId: string, listener: () => void) => {
  const watching = listeners.get(itemId) ?? new Set();
  listeners.set(itemId, watching.add(listener));
  return () => {
    watching.delete(listener);
    if (watching.size === 0) listeners.delete(itemId);
  };
};

export const getUnsavedAnswer = (itemId: string): UnsavedAnswer | undefined => answers.get(itemId);

const useAnswer = <Part>(itemId: string, read: (answer: UnsavedAnswer | undefined) => Part): Part =>
  useSyncExternalStore(
    useCallback((listener) => subscribe(itemId, listener), [itemId]),
    () => read(answers.get(itemId)),
  );

export const useUnsavedAnswer = (itemId: string): UnsavedAnswer | undefined =>
  useAnswer(itemId, (answer) => answer);

/** For what stays as it is while somebody types. */
export const useUnsavedState = (itemId: string): UnsavedAnswer["state"] | undefined =>
  useAnswer(itemId, (answer) => answer?.state);

/** Whether its row is there to say what became of an answer. */
export const isItemShown = (itemId: string): boolean => listeners.has(itemId);

/**
 * Keeps an answer to which more is being added. `save` follows after `pause` milliseconds without a further change,
 * without one when the field is left, and in any case when the application is, or the person signs out.
 */
export const keepAnswer = (itemId: string, changes: ItemChanges, save: () => void, pause?: number): void => {
  takeWaiting(itemId);
  const timer = pause === undefined ? undefined : clock.setTimeout(() => saveKept(itemId), pause);
  waiting.set(itemId, { save, timer });
  set(itemId, { changes, state: "waiting" });
};

/** Takes an answer from those that wait for more. */
const takeWaiting = (itemId: string): Waiting | undefined => {
  const kept = waiting.get(itemId);
  waiting.delete(itemId);
  clock.clearTimeout(kept?.timer);
  return kept;
};

export const saveKept = (itemId: string): void => takeWaiting(itemId)?.save();

export const saveAllKept = (): void => {
  for (const itemId of waiting.keys()) saveKept(itemId);
};

appState.subscribe((state) => {
  if (state !== "active") saveAllKept();
});
leaving.add(saveAllKept);

/** Follows an answer until it is written. A newer one of the same item takes its place. */
export const trackAnswer = async (
  itemId: string,
  answered: Pick<UnsavedAnswer, "changes" | "options">,
  write: () => Promise<void>,
): Promise<boolean> => {
  const answer: UnsavedAnswer = { ...answered, state: "saving" };
  // Taps that came before it would otherwise be saved over it.
  takeWaiting(itemId);
  set(itemId, answer);
  try {
    await write();
    if (answers.get(itemId) === answer) set(itemId, undefined);
    return true;
  } catch (error) {
    logLists.error("ANSWER_NOT_SAVED", error);
    if ((answers.get(itemId) ?? answer) === answer) set(itemId, { ...answered, state: "failed" });
    return false;
  }
};

const isSettled = (itemId: string): boolean => (answers.get(itemId)?.state ?? "failed") === "failed";

/** Once the item's answer is written or has failed. */
export const whenSettled = async (itemId: string): Promise<void> => {
  if (isSettled(itemId)) return;
  await new Promise<void>((resolve) => {
    const stop = subscribe(itemId, () => {
      if (!isSettled(itemId)) return;
      stop();
      resolve();
    });
  });
};

export const forgetAnswer = (itemId: string): void => {
  takeWaiting(itemId);
  set(itemId, undefined);
};

/** Leaves an answer with its item, for another try. */
export const putAside = (itemId: string, changes: ItemChanges): void =>
  set(itemId, { changes, state: "failed" });

let restored: Promise<void> | undefined;

const restore = async (): Promise<void> => {
  const stored = await keyValue.get(STORAGE_KEY.UNSAVED_ANSWERS);
  const kept: readonly (readonly [string, ItemChanges])[] = JSON.parse(stored ?? "[]");
  for (const [itemId, changes] of kept) {
    if (answers.has(itemId)) continue;
    answers.set(itemId, { changes, state: "failed" });
    tell(itemId);
  }
};

/** Brings back what the end of the page cut off. The person decides about it. */
export const restoreAnswers = (): Promise<void> =>
  (restored ??= restore().catch((error: unknown) => {
    // Nothing is stored before it has been read, so the next answer tries again.
    restored = undefined;
    throw error;
  }));

/** For screens with items. */
export const useRestoredAnswers = (): void =>
  useEffect(() => {
    restoreAnswers().catch((error: unknown) => logLists.error("UNSAVED_ANSWERS_NOT_READ", error));
  }, []);
