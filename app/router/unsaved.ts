import { createContext, useContext } from "react";
import { createListeners } from "../platform/listeners";

/** Whether what somebody has entered may be dropped. */
type Ask = () => Promise<boolean>;

/** What is being entered in one place: on the screen, or in a pop-up above it. */
export interface Unsaved {
  /** Gives the function that says that it is saved, or gone. */
  readonly hold: (ask: Ask) => () => void;
  readonly isThere: () => boolean;
  /** Leads away at once, or as soon as somebody has agreed to lose it. */
  readonly leave: (go: () => void) => void;
  /** Hears that somebody has agreed to lose it. */
  readonly onDropped: (listener: () => void) => () => void;
}

export const createUnsaved = (): Unsaved => {
  let asks: readonly Ask[] = [];
  let isAsking = false;
  const dropped = createListeners<void>();

  const askAndGo = async (go: () => void): Promise<void> => {
    isAsking = true;
    try {
      for (const ask of asks) if (!(await ask())) return;
    } finally {
      isAsking = false;
    }
    dropped.tell();
    go();
  };

  return {
    hold(ask) {
      asks = [...asks, ask];
      return () => void (asks = asks.filter((other) => other !== ask));
    },
    isThere: () => asks.length > 0,
    leave(go) {
      if (asks.length === 0) go();
      else if (!isAsking) void askAndGo(go);
    },
    onDropped: dropped.add,
  };
};

/** That of the nearest pop-up, else that of the screen. */
export const UnsavedContext = createContext(createUnsaved());

/** For a control that leads away from the place in which it stands. */
export const useLeaving = <Go extends (() => void) | undefined>(go: Go): Go => {
  const unsaved = useContext(UnsavedContext);
  return (go && (() => unsaved.leave(go))) as Go;
};
