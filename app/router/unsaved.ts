import { createContext, useContext } from "react";
import { createListeners } from "../platform/listeners";

/** Asks whether entries may be lost. The signal closes the question. */
type Ask = (isOver: AbortSignal) => Promise<boolean>;

interface Held {
  readonly ask: Ask;
  readonly isFree: boolean;
  readonly over: AbortController;
  /** The screen or pop-up to which it belongs. */
  readonly place: object;
}

/** Unsaved entries of a screen, or of a pop-up above it. */
export interface Unsaved {
  /**
   * Reports an entry that isn't saved yet. `ask` asks before it is lost. If it is free, people drop it without the
   * question when they close its pop-up themselves. Call the returned function once the entry is saved or gone: it also
   * closes an open question about it.
   */
  readonly hold: (ask: Ask, isFree?: boolean) => () => void;
  readonly isThere: () => boolean;
  /**
   * Calls `go` at once if there are no entries, and otherwise when somebody has agreed to lose them. While a question is
   * open, the latest `go` counts. `isLedAway` is for what comes from outside, such as a notification.
   */
  readonly leave: (go: () => void, isLedAway?: boolean) => void;
  /** Calls `listener` when somebody has agreed to lose the entries. */
  readonly onDropped: (listener: () => void) => () => void;
}

/** All entries of the application, also those out of sight until their person is back. */
const everywhere = new Set<Held>();

export const isAnythingUnsaved = (): boolean => everywhere.size > 0;

/** One question is enough for all that is free. */
const askAbout = async (held: readonly Held[], isLedAway: boolean): Promise<boolean> => {
  const guarded = held.filter(({ isFree }) => !isFree);
  const asked = isLedAway && guarded.length === 0 ? held.slice(0, 1) : guarded;
  for (const { ask, over } of asked) if (!(await ask(over.signal))) return false;
  return true;
};

/**
 * Asks about everything that is lost when the application starts anew. What is free comes last, and only where nothing
 * else was asked about: whoever has dropped a comment has dropped its photo and its draft too.
 */
export const mayLoseAll = async (): Promise<boolean> => {
  const asked = new Set<object>();
  for (const isFree of [false, true])
    for (const held of everywhere) {
      if (held.isFree !== isFree || (isFree && asked.has(held.place))) continue;
      if (!(await held.ask(held.over.signal))) return false;
      asked.add(held.place);
    }
  return true;
};

export const createUnsaved = (): Unsaved => {
  const place = {};
  let held: readonly Held[] = [];
  let wanted: (() => void) | undefined;
  const dropped = createListeners<void>();

  const askAndGo = async (isLedAway: boolean): Promise<void> => {
    let go: typeof wanted;
    try {
      if (!(await askAbout(held, isLedAway))) return;
      go = wanted;
    } finally {
      wanted = undefined;
    }
    dropped.tell();
    go?.();
  };

  return {
    hold(ask, isFree = false) {
      const entry: Held = { ask, isFree, over: new AbortController(), place };
      held = [...held, entry];
      everywhere.add(entry);
      return () => {
        held = held.filter((other) => other !== entry);
        everywhere.delete(entry);
        entry.over.abort();
      };
    },
    isThere: () => held.length > 0,
    leave(go, isLedAway = false) {
      if (held.length === 0) return go();
      const isAsking = wanted !== undefined;
      wanted = go;
      if (!isAsking) void askAndGo(isLedAway);
    },
    onDropped: dropped.add,
  };
};

/** The unsaved entries of the nearest pop-up around a component, or of the screen. */
export const UnsavedContext = createContext(createUnsaved());

/** Wraps a function that leaves the surrounding screen or pop-up: it asks first if entries would be lost. */
export const useLeaving = <Go extends (() => void) | undefined>(go: Go): Go => {
  const unsaved = useContext(UnsavedContext);
  return (go && (() => unsaved.leave(go))) as Go;
};
