import { useContext, useEffect, useEffectEvent, useLayoutEffect } from "react";
import { t } from "../core/translator";
import { restart } from "../platform/restart";
import { UnsavedContext } from "../router";
import { confirm } from "./confirm";
import type { Question } from "./ConfirmModal";
import { mayDiscardOf } from "./discardOfOther";
import { LeavingContext, PlaceContext } from "./portal/Portal";

/** Asks whether unsaved entries may be dropped. `words` replace texts of the usual question. */
export const mayDiscard = (isOver: AbortSignal, words: Partial<Question> = {}): Promise<boolean> =>
  confirm(
    {
      title: t("Discard what was entered?"),
      text: t("It has not been saved."),
      cancelText: t("Keep editing"),
      confirmText: t("Discard"),
      ...words,
    },
    isOver,
  );

/** Whether the entries may be dropped. `mayDrop` asks the usual question, in which `words` replace texts. */
type Ask = (mayDrop: (words?: Partial<Question>) => Promise<boolean>) => Promise<boolean>;

const askAsUsual: Ask = (mayDrop) => mayDrop();

const useHeld = (isHeld: boolean, ask: Ask, closesUnasked = false): void => {
  const unsaved = useContext(UnsavedContext);
  const { owner, isWaiting, begin } = useContext(PlaceContext);
  const isLeaving = useContext(LeavingContext);
  const isThere = isHeld && !isLeaving;
  // Others are asked about a pop-up that waits for its person before the application starts anew.
  const askLatest = useEffectEvent((isOver: AbortSignal, wayOut: Partial<Question>) =>
    owner && isWaiting
      ? mayDiscardOf(owner.name, isOver)
      : ask((words) => mayDiscard(isOver, { ...(owner && wayOut), ...words })),
  );
  // A layout effect, since a sign-out right after the drawing would take the content away.
  useLayoutEffect(
    () => (isThere ? unsaved.hold((...asked) => askLatest(...asked), closesUnasked) : undefined),
    [unsaved, isThere, closesUnasked],
  );
  useLayoutEffect(() => (isThere ? begin() : undefined), [begin, isThere]);
};

/**
 * Protects unsaved entries of a drawer, a dialog or a page: they are dropped only after a question, whether people
 * press Escape, Close or Back, or use the menu. At a sign-out, a pop-up with such entries is hidden until its person is
 * back. Before the whole application is closed or loaded anew, the system asks. `closesUnasked` is for a pop-up in which
 * Escape and Back only lead to the step before.
 */
export const useUnsaved = (isUnsaved: boolean, ask = askAsUsual, closesUnasked = false): void => {
  useHeld(isUnsaved, ask, closesUnasked);
  useEffect(() => (isUnsaved ? restart.askBefore() : undefined), [isUnsaved]);
};

/**
 * Like `useUnsaved`, for what people may drop without a question by closing the pop-up, such as a photo or a number.
 */
export const useKeptOpen = (hasBegun: boolean): void => useHeld(hasBegun, askAsUsual, true);
