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
   * Gives the function that says that it is saved, or gone. A question about it closes then, and leads nowhere. Without a
   * question anybody may finish it or drop it.
   */
  readonly hold: (ask?: Ask) => () => void;
  readonly isThere: () => boolean;
  /** Something in it is asked about, and so is for nobody but whoever has entered it. */
  readonly isPersonal: () => boolean;
  /** Leads away at once, or as soon as somebody has agreed to lose it. */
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
    isPersonal: () => held.some(({ ask }) => ask),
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
