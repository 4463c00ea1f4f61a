import { createContext, useContext } from "react";
import { createListeners } from "../platform/listeners";

/** Asks whether entries may be lost. The signal closes the question. */
type Ask = (isOver: AbortSignal) => Promise<boolean>;

interface Held {
  readonly ask: Ask | undefined;
  readonly over: AbortController;
}

/** Unsaved entries of a screen, or of a pop-up above it. */
export interface Unsaved {
  /**
   * Reports an entry that isn't saved yet. `ask` asks before it is lost; without `ask`, its person may drop it just so.
   * Call the returned function once the entry is saved or gone: it also closes an open question about it.
   */
  readonly hold: (ask?: Ask) => () => void;
  readonly isThere: () => boolean;
  /** Calls `go` at once if there are no entries, and otherwise when somebody has agreed to lose them. */
  readonly leave: (go: () => void) => void;
  /** Calls `listener` when somebody has agreed to lose the entries. */
  readonly onDropped: (listener: () => void) => () => void;
}

export const createUnsaved = (): Unsaved => {
  let held: readonly Held[] = [];
  let isAsking = false;
  const dropped = createListeners<void>();

  const askAndGo = async (go: () => void): Promise<void> => {
    isAsking = true;
    try {
      for (const { ask, over } of held) if (ask && !(await ask(over.signal))) return;
    } finally {
      isAsking = false;
    }
    dropped.tell();
    go();
  };

  return {
    hold(ask) {
      const entry: Held = { ask, over: new AbortController() };
      held = [...held, entry];
      return () => {
        held = held.filter((other) => other !== entry);
        entry.over.abort();
      };
    },
    isThere: () => held.length > 0,
    leave(go) {
      if (held.length === 0) go();
      else if (!isAsking) void askAndGo(go);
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
