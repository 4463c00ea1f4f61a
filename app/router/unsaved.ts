import { createContext, useContext } from "react";

/** Whether what somebody has entered may be dropped. The signal ends the question. */
type Ask = (isOver: AbortSignal) => Promise<boolean>;

interface Held {
  readonly ask: Ask;
  readonly over: AbortController;
  isSaved: boolean;
}

/** What is being entered in one place: on the screen, or in a pop-up above it. */
export interface Unsaved {
  /**
   * Gives the function that says that it is saved, or gone with its place. Whoever was asked about it then goes on, or is
   * somewhere else already.
   */
  readonly hold: (ask: Ask) => (isSaved?: boolean) => void;
  readonly isThere: () => boolean;
  /** Leads away at once, or as soon as somebody has agreed to lose it. */
  readonly leave: (go: () => void) => void;
}

export const createUnsaved = (): Unsaved => {
  let held: readonly Held[] = [];
  let isAsking = false;

  const askAndGo = async (go: () => void): Promise<void> => {
    isAsking = true;
    const asked = new Set<Held>();
    try {
      // More may be entered while one is asked about.
      for (let next = held[0]; next; next = held.find((one) => !asked.has(one))) {
        asked.add(next);
        if (!(await next.ask(next.over.signal)) && !next.isSaved) return;
      }
    } finally {
      isAsking = false;
    }
    go();
  };

  return {
    hold(ask) {
      const entry: Held = { ask, over: new AbortController(), isSaved: false };
      held = [...held, entry];
      return (isSaved = false) => {
        held = held.filter((other) => other !== entry);
        entry.isSaved = isSaved;
        entry.over.abort();
      };
    },
    isThere: () => held.length > 0,
    leave(go) {
      if (held.length === 0) go();
      else if (!isAsking) void askAndGo(go);
    },
  };
};

/** That of the nearest pop-up, else that of the screen. */
export const UnsavedContext = createContext(createUnsaved());

/** For a control that leads away from the place in which it stands. */
export const useLeaving = <Go extends (() => void) | undefined>(go: Go): Go => {
  const unsaved = useContext(UnsavedContext);
  return (go && (() => unsaved.leave(go))) as Go;
};
