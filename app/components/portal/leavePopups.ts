import type { Unsaved } from "../../router";

interface Popup {
  /** What people have begun there. */
  readonly unsaved: Unsaved;
  /** Undefined while only the pop-up's own controls close it. */
  readonly getDismiss: () => (() => void) | undefined;
}

let popups: readonly Popup[] = [];

/** Tells of a pop-up that is open. Gives the function that ends it. */
export const addPopup = (popup: Popup): (() => void) => {
  popups = [...popups, popup];
  return () => void (popups = popups.filter((other) => other !== popup));
};

/**
 * Closes the pop-ups above a screen and calls `go`, which opens another screen that somebody asks for from outside, such as
 * by a notification. People are asked first about all that they would lose, there and on the screen. A pop-up that only
 * its own controls close stays, and so do those below, which may need its answer.
 */
export const leavePopups = (screen: Unsaved, go: () => void): void => {
  const open = popups.map(({ unsaved, getDismiss }) => ({ unsaved, dismiss: getDismiss() }));
  const closing = open.slice(open.findLastIndex(({ dismiss }) => !dismiss) + 1).toReversed();
  const close = () => {
    for (const { dismiss } of closing) dismiss?.();
    go();
  };
  const left = new Set([...closing.map(({ unsaved }) => unsaved), screen]);
  [...left].reduceRight((next, unsaved) => () => unsaved.leave(next, true), close)();
};
