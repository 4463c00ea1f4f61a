import { useCallback, useEffect, useSyncExternalStore } from "react";
import { leaving } from "../../auth/login/leaving";
import { logLists } from "../../core/logging";
import { STORAGE_KEY } from "../../core/storageKeys";
import { nowInSeconds } from "../../core/time";
import { appState } from "../../platform/appState";
import { clock, type TimerHandle } from "../../platform/clock";
import { keyValue } from "../../platform/keyValue";
import type { CommitOptions, ItemChanges } from "./types";
import { withAuthor } from "./withAuthor";

// Answers that are not yet in the database. They are kept here, since rows come and go while a list scrolls. Those that
// took more than one tap, and those that could not be written, are also stored, so that they outlive the page.

interface UnsavedAnswer {
  readonly changes: ItemChanges;
  readonly options?: CommitOptions;
  /** "waiting" for more taps or keys, "failed" and kept for another try. */
  readonly state: "waiting" | "saving" | "failed";
  /** What a colleague had not saved yet. It comes back if this answer is given up. */
  readonly replaced?: ItemChanges | undefined;
}

const answers = new Map<string, UnsavedAnswer>();

interface Waiting {
  readonly save: () => void;
  readonly timer?: TimerHandle;
}
const waiting = new Map<string, Waiting>();

/** By the id of their item, so that an answer only draws its own row again. */
const listeners = new Map<string, Set<() => void>>();
/** Stands for all items in `listeners`. */
const ANY_ITEM = "";

/**
 * Whether the texts and choices kept here answer their item or clear it. Replaced only when that changes, and not with
 * each key.
 */
let entered: ReadonlyMap<string, boolean> = new Map();

const put = (itemId: string, answer: UnsavedAnswer | undefined): void => {
  if (answer) answers.set(itemId, answer);
  else answers.delete(itemId);
  const value = answer?.changes.resultText ?? answer?.changes.resultIds;
  const isAnswered = value == null ? undefined : value.length > 0;
  if (entered.get(itemId) !== isAnswered) {
    const others = [...entered].filter(([id]) => id !== itemId);
    entered = new Map(isAnswered === undefined ? others : [...others, [itemId, isAnswered]]);
  }
  for (const id of [itemId, ANY_ITEM]) for (const listener of listeners.get(id) ?? []) listener();
};

/** Whether the answer took more than one tap. A single one is quickly repeated, so it isn't stored. */
export const tookSteps = ({ resultText, resultIds, photos }: ItemChanges): boolean =>
  resultText !== undefined || resultIds !== undefined || Boolean(photos?.some(({ photoPath }) => photoPath));

const outlivesPage = ({ changes, state }: UnsavedAnswer): boolean => state === "failed" || tookSteps(changes);

const set = (itemId: string, answer: UnsavedAnswer | undefined): void => {
  const before = answers.get(itemId);
  put(itemId, answer);
  if ([before, answer].some((one) => one && outlivesPage(one))) void store();
};

const writeKept = async (): Promise<void> => {
  // Reads the answers of an earlier page first, so as not to overwrite them.
  await restoreAnswers();
  const kept = [...answers].filter(([, answer]) => outlivesPage(answer));
  const changes = kept.map(([itemId, answer]) => [itemId, answer.changes]);
  await keyValue.set(STORAGE_KEY.UNSAVED_ANSWERS, JSON.stringify(changes));
};

const store = async (): Promise<void> => {
  try {
    // Whatever ends the write of an answer may end this one, too, and can be over at once.
    await writeKept().catch(writeKept);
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

/** Only the state, for components that need not be drawn again while somebody types. */
export const useUnsavedState = (itemId: string): UnsavedAnswer["state"] | undefined =>
  useAnswer(itemId, (answer) => answer?.state);

interface Answerable {
  readonly id: string;
  readonly completionTimestamp?: number | null;
}

/** For buttons that wait for answers: they can be pressed while the cursor is still in the last field. */
export const useEntered = (): ReadonlyMap<string, boolean> =>
  useSyncExternalStore(
    useCallback((listener) => subscribe(ANY_ITEM, listener), []),
    () => entered,
  );

/** The items as they will be once what was entered is saved. */
export const withEntered = <Item extends Answerable>(
  items: readonly Item[],
  changes: ReadonlyMap<string, boolean>,
): readonly Item[] =>
  items.map((item) => {
    const isAnswered = changes.get(item.id);
    if (isAnswered === undefined) return item;
    return { ...item, completionTimestamp: isAnswered ? (item.completionTimestamp ?? nowInSeconds()) : null };
  });

/** Whether the item's row is on screen, where it shows what became of its answer. */
export const isItemShown = (itemId: string): boolean => listeners.has(itemId);

/**
 * Keeps an answer to which more may be added. `save` is called `pause` milliseconds after the last change, or without
 * `pause` when the field is left. It is called in any case when the application is left or the person signs out.
 */
export const keepAnswer = (itemId: string, given: ItemChanges, save: () => void, pause?: number): void => {
  takeWaiting(itemId);
  const timer = pause === undefined ? undefined : clock.setTimeout(() => saveKept(itemId), pause);
  waiting.set(itemId, { save, timer });
  const changes = withAuthor(given);
  set(itemId, { changes, state: "waiting", replaced: findReplaced(itemId, changes) });
};

const findReplaced = (itemId: string, { personId }: ItemChanges): ItemChanges | undefined => {
  const before = answers.get(itemId);
  const isByOther = before?.state === "failed" && before.changes.personId !== personId;
  return isByOther ? before.changes : before?.replaced;
};

/** Ends the wait for more taps or keys, without saving. */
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

/** Keeps an answer until it is written. A newer one for the same item replaces it. Gives the error if writing fails. */
export const trackAnswer = async (
  itemId: string,
  answered: Pick<UnsavedAnswer, "changes" | "options">,
  write: () => Promise<void>,
): Promise<Error | null> => {
  const answer: UnsavedAnswer = { ...answered, state: "saving" };
  // Earlier taps that still wait would be saved after this answer and replace it.
  takeWaiting(itemId);
  set(itemId, answer);
  try {
    await write();
    if (answers.get(itemId) === answer) set(itemId, undefined);
    return null;
  } catch (error) {
    logLists.error("ANSWER_NOT_SAVED", error);
    if ((answers.get(itemId) ?? answer) === answer) set(itemId, { ...answered, state: "failed" });
    return error as Error;
  }
};

/** Whether no answer of the item is about to be written. */
export const isSettled = (itemId: string): boolean => (answers.get(itemId)?.state ?? "failed") === "failed";

/**
 * Waits until the item's answer is written or has failed. False when the person gave it up at a question before the
 * write.
 */
export const whenSettled = async (itemId: string): Promise<boolean> => {
  if (isSettled(itemId)) return true;
  return new Promise((resolve) => {
    let last = answers.get(itemId);
    const stop = subscribe(itemId, () => {
      const answer = answers.get(itemId);
      if (isSettled(itemId)) {
        stop();
        resolve(answer !== undefined || last?.state === "saving");
      }
      last = answer;
    });
  });
};

export const forgetAnswer = (itemId: string): void => {
  takeWaiting(itemId);
  set(itemId, undefined);
};

/** Keeps an answer that was not saved with its item, for another try. */
export const putAside = (itemId: string, changes: ItemChanges): void =>
  set(itemId, { changes, state: "failed", replaced: findReplaced(itemId, changes) });

/** For whoever refuses a question about their answer. */
export const giveUpAnswer = (itemId: string): void => {
  const replaced = answers.get(itemId)?.replaced;
  forgetAnswer(itemId);
  if (replaced) putAside(itemId, replaced);
};

let restored: Promise<void> | undefined;

const restore = async (): Promise<void> => {
  const stored = await keyValue.get(STORAGE_KEY.UNSAVED_ANSWERS);
  const kept: readonly (readonly [string, ItemChanges])[] = JSON.parse(stored ?? "[]");
  for (const [itemId, changes] of kept) {
    if (!answers.has(itemId)) put(itemId, { changes, state: "failed" });
  }
};

/**
 * Brings back answers that an earlier page could not save. They count as failed, so that the person decides about them.
 */
export const restoreAnswers = (): Promise<void> =>
  (restored ??= restore().catch((error: unknown) => {
    // The next answer tries again to read them, since nothing is stored before that.
    restored = undefined;
    throw error;
  }));

/** Each screen with items calls this. */
export const useRestoredAnswers = (): void =>
  useEffect(() => {
    restoreAnswers().catch((error: unknown) => logLists.error("UNSAVED_ANSWERS_NOT_READ", error));
  }, []);
