import { back } from "../back";
import type { OnCloseRequest } from "./types";

export type * from "./types";

export const onCloseRequest: OnCloseRequest = (listener) => {
  let watcher: CloseWatcher;
  /** A `CloseWatcher` ends with its first request, also with one that the listener refuses. So another one follows it. */
  const watch = (): void => {
    watcher = new CloseWatcher();
    watcher.addEventListener("close", () => {
      watch();
      listener();
    });
  };
  watch();
  // The watcher hears the way back only on devices that have a key or a gesture for it.
  const giveBack = back.intercept(listener);
  return () => {
    watcher.destroy();
    giveBack();
  };
};
