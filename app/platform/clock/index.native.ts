import { Platform } from "react-native";
import { crashReporter } from "../crashReporter";
import { createLongTimers } from "./longTimers";
import { systemClock } from "./system";
import type { Clock } from "./types";

export type * from "./types";

const longTimers = createLongTimers({
  now: () => systemClock.now(),
  setTimeout: (callback, milliseconds) => systemClock.setTimeout(callback, milliseconds),
  clearTimeout: (handle) => systemClock.clearTimeout(handle),
  whenIdle: (callback) => void requestIdleCallback(callback),
  onFailure(error) {
    crashReporter.log("TIMER_CALLBACK_FAILED");
    crashReporter.recordError(error instanceof Error ? error : new Error(String(error)));
  },
});

export const clock: Clock = Platform.OS === "android" ? { ...systemClock, ...longTimers } : systemClock;
