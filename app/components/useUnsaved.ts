import { useContext, useEffect, useEffectEvent, useLayoutEffect } from "react";
import { t } from "../core/translator";
import { restart } from "../platform/restart";
import { UnsavedContext } from "../router";
import { confirm } from "./confirm";
import type { Question } from "./ConfirmModal";

/** Asks whether what somebody has entered may be dropped. `words` say what it is, where the usual ones don't do. */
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

/** Runs `ask` before somebody leaves. For what finds out only then whether it holds something that is not saved. */
export const useAskedBeforeLeaving = (
  isAsked: boolean,
  ask: (isOver: AbortSignal) => Promise<boolean>,
): void => {
  const unsaved = useContext(UnsavedContext);
  const askLatest = useEffectEvent((isOver: AbortSignal) => ask(isOver));
  // A layout effect, since a sign-out right after the drawing would take the content away.
  useLayoutEffect(
    () => (isAsked ? unsaved.hold((isOver) => askLatest(isOver)) : undefined),
    [unsaved, isAsked],
  );
};

/**
 * What somebody has entered in a drawer, a dialog or a page is dropped only after a question, whether they press Escape,
 * Close or Back, or go elsewhere by the menu. A pop-up that holds something waits for them when they are signed out, and
 * nobody else sees it. Before the whole application is closed or loaded anew, its system asks.
 */
export const useUnsaved = (
  isUnsaved: boolean,
  ask: (isOver: AbortSignal) => Promise<boolean> = mayDiscard,
): void => {
  useAskedBeforeLeaving(isUnsaved, ask);
  useEffect(() => (isUnsaved ? restart.askBefore() : undefined), [isUnsaved]);
};

/**
 * Keeps a pop-up open at a sign-out, for whoever is there next to finish. For answers that close without a question, such
 * as a photo or a number.
 */
export const useKeptOpen = (hasBegun: boolean): void => {
  const unsaved = useContext(UnsavedContext);
  useLayoutEffect(() => (hasBegun ? unsaved.hold() : undefined), [unsaved, hasBegun]);
};
