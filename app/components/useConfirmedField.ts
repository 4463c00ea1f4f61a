import { useContext, useLayoutEffect, useRef } from "react";
import type { TextInputInstance, TextInputKeyPressEvent } from "react-native";
import { getIdleSeconds } from "../core/application/activity";
import { findFocused } from "./focus";
import { PlaceContext } from "./portal/Portal";
import { useUnsaved } from "./useUnsaved";

interface Options {
  readonly isChanged: boolean;
  /** What was typed can't be saved. */
  readonly isWrong?: boolean;
  readonly save: () => void;
  /** Brings the old value back. Missing while nothing else is typed. */
  readonly drop?: () => void;
}

/**
 * Props of a field that saves what was typed without a button, once its person has confirmed it: by Enter, by going on to
 * something else, or by leaving the page. The Escape key only takes back what was typed.
 */
export const useConfirmedField = ({ isChanged, isWrong = false, save, drop }: Options) => {
  const field = useRef<TextInputInstance>(null);
  const { isWaiting } = useContext(PlaceContext);
  /** Whoever was signed out may not think of what they have half typed when they are back, nor once the line is. */
  const isForgotten = useRef(false);
  // Effects end also when a field is only hidden, as while the line is down.
  useLayoutEffect(() => () => void (isForgotten.current = true), [isWaiting]);
  useUnsaved(isChanged, async (mayDrop) => {
    if (isWrong || isForgotten.current) return mayDrop();
    save();
    return true;
  });
  return {
    ref: field,
    onChange: () => void (isForgotten.current = false),
    onSubmitEditing: save,
    onKeyPress(event: TextInputKeyPressEvent) {
      if (event.nativeEvent.key !== "Escape" || !drop) return;
      // Otherwise the page would close, too.
      event.preventDefault();
      drop();
    },
    // A field also loses the cursor when its person is about to be signed out, when a message comes up, together with the
    // window, or when it is hidden, since the line is down. Nobody has confirmed anything by that.
    onBlur() {
      const isLeft = field.current !== null && !findFocused(field.current);
      if (isLeft && getIdleSeconds() === 0 && !isForgotten.current) save();
    },
  };
};
