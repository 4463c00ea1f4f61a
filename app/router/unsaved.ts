import { createContext, useContext } from "react";
import { createListeners } from "../platform/listeners";

// A cook has typed half a note and presses "Back": `leave` asks whether the note may be lost, and goes back only then. A pop-up
// with a temperature closes unasked, since 38 °F are soon typed again.

/** What people can do in place of losing an entry. */
interface WayOut {
  /** Signs the cook out. The note waits until they are back. */
  readonly signOut?: () => void;
}

/** Asks whether an entry may be lost. The signal closes the question. */
type Ask = (isOver: AbortSignal, wayOut: WayOut) => Promise<boolean>;

interface Entry {
  readonly ask: Ask;
  readonly closesUnasked: boolean;
  readonly over: AbortController;
  /** The screen or pop-up to which it belongs. */
  readonly place: object;
}

/** Unsaved entries of a screen, or of a pop-up above it. */
export interface Unsaved {
  /**
   * Reports an entry that isn't saved yet. `ask` asks before it is lost. With `closesUnasked` people may close its pop-up
   * without that question. Call the returned function once the entry is saved or gone: it also closes an open question.
   */
  readonly hold: (ask: Ask, closesUnasked?: boolean) => () => void;
  readonly isThere: () => boolean;
  /** Whether an entry closes unasked. A press beside the pop-up must not lose it. */
  readonly closesUnasked: () => boolean;
  /**
   * Calls `go` at once if there are no entries, and otherwise when somebody has agreed to lose them. While a question is
   * open, the latest `go` counts. `asksAboutAll` is for what people don't close themselves, such as when a notification
   * leads away: it also asks about what closes unasked.
   */
  readonly leave: (go: () => void, asksAboutAll?: boolean) => void;
  /** Calls `listener` when somebody has agreed to lose the entries. */
  readonly onDropped: (listener: () => void) => () => void;
}

/** All entries of the application, also notes of people who were signed out. */
const everywhere = new Set<Entry>();

export const isAnythingUnsaved = (): boolean => everywhere.size > 0;

let wayOut: WayOut = {};

/** Offers a sign-out beside the questions, until the returned function is called. */
export const offerSignOut = (signOut: () => void): (() => void) => {
  wayOut = { signOut };
  return () => void (wayOut = {});
};

/** Asks about the entries of one place. */
const mayLose = async (entries: readonly Entry[], asksAboutAll: boolean): Promise<boolean> => {
  const asked = entries.filter(({ closesUnasked }) => !closesUnasked);
  // One question is enough for all that closes unasked.
  if (asksAboutAll && asked.length === 0) asked.push(...entries.slice(0, 1));
  for (const { ask, over } of asked) if (!(await ask(over.signal, wayOut))) return false;
  return true;
};

/**
 * Asks about everything that is lost when the application starts anew. What closes unasked comes last, and only where
 * nothing else was asked about: whoever has dropped a comment has dropped its photo and its draft too.
 */
export const mayLoseAll = async (): Promise<boolean> => {
  const askedPlaces = new Set<object>();
  const mayLoseOne = ({ ask, over, place }: Entry): Promise<boolean> => {
    askedPlaces.add(place);
    return ask(over.signal, {});
  };
  for (const entry of everywhere) if (!entry.closesUnasked && !(await mayLoseOne(entry))) return false;
  for (const entry of everywhere)
    if (entry.closesUnasked && !askedPlaces.has(entry.place) && !(await mayLoseOne(entry))) return false;
  return true;
};

export const createUnsaved = (): Unsaved => {
  const place = {};
  let entries: readonly Entry[] = [];
  let wanted: (() => void) | undefined;
  const dropped = createListeners<void>();

  const askAndGo = async (asksAboutAll: boolean): Promise<void> => {
    let go: typeof wanted;
    try {
      if (!(await mayLose(entries, asksAboutAll))) return;
      go = wanted;
    } finally {
      wanted = undefined;
    }
    dropped.tell();
    go?.();
  };

  return {
    hold(ask, closesUnasked = false) {
      const entry: Entry = { ask, closesUnasked, over: new AbortController(), place };
      entries = [...entries, entry];
      everywhere.add(entry);
      return () => {
        entries = entries.filter((other) => other !== entry);
        everywhere.delete(entry);
        entry.over.abort();
      };
    },
    isThere: () => entries.length > 0,
    closesUnasked: () => entries.some(({ closesUnasked }) => closesUnasked),
    leave(go, asksAboutAll = false) {
      if (entries.length === 0) return go();
      const isAsking = wanted !== undefined;
      wanted = go;
      if (!isAsking) void askAndGo(asksAboutAll);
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
