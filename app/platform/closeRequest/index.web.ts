import { back } from "../back";
import type { OnCloseRequest } from "./types";

export type * from "./types";

export const onCloseRequest: OnCloseRequest = (listener) => {
  let watcher: CloseWatcher;
  /** A watcher ends with the first request, which may have been refused. */
  const watch = (): void => {
    watcher = new CloseWatcher();
    watcher.addEventListener("close", () => {
      watch();
      listener();
    });
  };
  watch();
  // The watcher hears of it only where the device itself has a key or a gesture for it.
  const giveBack = back.intercept(listener);
  return () => {
    watcher.destroy();
    giveBack();
  };
};
