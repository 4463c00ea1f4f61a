import { back } from "../back";
import { onEscapeKey } from "./escapeKey.web";
import type { OnCloseRequest } from "./types";

export type * from "./types";

const watchRequests: OnCloseRequest = (listener) => {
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
  return () => watcher.destroy();
};

export const onCloseRequest: OnCloseRequest = (listener) => {
  const stop = (typeof CloseWatcher === "undefined" ? onEscapeKey : watchRequests)(listener);
  // The watcher hears the way back only on devices that have a key or a gesture for it.
  const giveBack = back.intercept(listener);
  return () => {
    stop();
    giveBack();
  };
};
