import { useEffect, useEffectEvent } from "react";
import { followTime } from "../../core/async/followTime";
import { appState } from "../../platform/appState";
import type { QueryObserver } from "./queryObserver";

/**
 * Runs a query again at intervals, and when somebody comes back to the application, for answers that change though no row
 * does. Never with null, nor while nobody sees the application.
 */
export const useReadAgain = (
  { refresh }: Pick<QueryObserver<unknown>, "refresh">,
  seconds: number | null,
): void => {
  const readAgain = useEffectEvent(() => {
    if (appState.current() !== "background") refresh();
  });
  useEffect(() => {
    if (seconds === null) return undefined;
    return followTime(() => readAgain(), seconds * 1000);
  }, [seconds]);
};
