import type { OnCloseRequest } from "./types";

/** An Escape that only ends the writing of Japanese or Chinese signs comes with another code. */
const ESCAPE = 27;

let listeners: readonly (() => void)[] = [];

const onKeyDown = ({ keyCode, defaultPrevented }: KeyboardEvent): void => {
  if (keyCode === ESCAPE && !defaultPrevented) listeners.at(-1)?.();
};

/** In place of `CloseWatcher`, which Safari lacks. */
export const onEscapeKey: OnCloseRequest = (listener) => {
  window.addEventListener("keydown", onKeyDown);
  listeners = [...listeners, listener];
  return () => void (listeners = listeners.filter((other) => other !== listener));
};
