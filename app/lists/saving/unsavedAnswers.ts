import { useCallback, useSyncExternalStore } from "react";
import { logLists } from "../../core/logging";
import { STORAGE_KEY } from "../../core/storageKeys";
import { appState } from "../../platform/appState";
import { clock, type TimerHandle } from "../../platform/clock";
import { keyValue } from "../../platform/keyValue";
import type { CommitOptions, ItemChanges } from "./types";

// Answers between the person's hand and the database. They are kept here and not in the rows, which come and go while
// a list scrolls; what was typed also outlives the page.

export interface UnsavedAnswer {
  readonly changes: ItemChanges;
  readonly options?: CommitOptions;
  /** "typed" waits for a pause, "failed" for another try. */
  readonly state: "typed" | "saving" | "failed";
}

/** Milliseconds without a key until typed text is saved. */
const PAUSE = 800;

const answers = new Map<string, UnsavedAnswer>();
/** Typed texts that wait, with what saves them. */
const waiting = new Map<string, { readonly timer: TimerHandle; readonly save: () => void }>();
/** By item: an answer draws one row again. */
const listeners = new Map<string, Set<() => void>>();

const tell = (itemId: string): void => {
  for (const listener of listeners.get(itemId) ?? []) listener();
};

const set = (itemId: string, answer: UnsavedAnswer | undefined): void => {
  const isText = (answer ?? answers.get(itemId))?.changes.resultText !== undefined;
  if (answer) answers.set(itemId, answer);
  else answers.delete(itemId);
  tell(itemId);
  if (isText) void store();
};

const store = async (): Promise<void> => {
  try {
    // What an earlier page left is not overwritten before it was read.
    await restoreAnswers();
    const texts = [...answers].flatMap(([itemId, { changes }]) =>
      changes.resultText === undefined ? [] : [[itemId, changes.resultText]],
    );
    await keyValue.set(STORAGE_KEY.UNSAVED_ANSWERS, JSON.stringify(texts));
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

export const useUnsavedAnswer = (itemId: string): UnsavedAnswer | undefined =>
  useSyncExternalStore(
    useCallback((listener) => subscribe(itemId, listener), [itemId]),
    () => answers.get(itemId),
  );

/** Whether its row is there to say what became of an answer. */
export const isItemShown = (itemId: string): boolean => listeners.has(itemId);

/** Keeps what is being typed. `save` follows after a pause, or when the field or the application is left. */
export const keepTyped = (itemId: string, resultText: string, save: () => void): void => {
  clock.clearTimeout(waiting.get(itemId)?.timer);
  waiting.set(itemId, { save, timer: clock.setTimeout(() => saveTyped(itemId), PAUSE) });
  set(itemId, { changes: { resultText }, state: "typed" });
};

export const saveTyped = (itemId: string): void => {
  const typed = waiting.get(itemId);
  if (!typed) return;
  waiting.delete(itemId);
  clock.clearTimeout(typed.timer);
  typed.save();
};

export const saveAllTyped = (): void => {
  for (const itemId of waiting.keys()) saveTyped(itemId);
};

appState.subscribe((state) => {
  if (state !== "active") saveAllTyped();
});

/** Follows an answer until it is written. A newer one of the same item takes its place. */
export const trackAnswer = async (
  itemId: string,
  answered: Pick<UnsavedAnswer, "changes" | "options">,
  write: () => Promise<void>,
): Promise<boolean> => {
  const answer: UnsavedAnswer = { ...answered, state: "saving" };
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

export const forgetAnswer = (itemId: string): void => {
  clock.clearTimeout(waiting.get(itemId)?.timer);
  waiting.delete(itemId);
  set(itemId, undefined);
};

let restored: Promise<void> | undefined;

/** Brings back texts whose saving the end of the page cut off. The person decides about them. */
export const restoreAnswers = (): Promise<void> =>
  (restored ??= keyValue.get(STORAGE_KEY.UNSAVED_ANSWERS).then((stored) => {
    const texts: readonly (readonly [string, string])[] = JSON.parse(stored ?? "[]");
    for (const [itemId, resultText] of texts) {
      if (answers.has(itemId)) continue;
      answers.set(itemId, { changes: { resultText }, state: "failed" });
      tell(itemId);
    }
  }));
