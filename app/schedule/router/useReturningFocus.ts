import { useLayoutEffect, useRef } from "react";
import { rememberFocus } from "../../components/focus";
import type { OpenScreen } from "./openScreens";

/** Gives the focus back to where it was when a screen is shown again, for people with a keyboard. */
export const useReturningFocus = (screens: readonly OpenScreen[]): void => {
  const top = screens.at(-1)?.key ?? "";
  const lastTop = useRef(top);
  /** What returns the focus, by the key of each screen that waits below. */
  const returns = useRef(new Map<string, () => void>());
  useLayoutEffect(() => {
    if (top === lastTop.current) return;
    const isOpen = (key: string) => screens.some((screen) => screen.key === key);
    if (isOpen(lastTop.current)) returns.current.set(lastTop.current, rememberFocus());
    else returns.current.get(top)?.();
    for (const key of returns.current.keys()) if (key === top || !isOpen(key)) returns.current.delete(key);
    lastTop.current = top;
  });
};
