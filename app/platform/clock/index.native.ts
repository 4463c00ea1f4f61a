import { Platform } from "react-native";
import { timerFailures } from "./failures";
import { createLongTimers } from "./longTimers";
import { systemClock } from "./system";
import type { Clock } from "./types";

export type * from "./types";

const longTimers = createLongTimers({
  now: () => systemClock.now(),
  setTimeout: (callback, milliseconds) => systemClock.setTimeout(callback, milliseconds),
  clearTimeout: (handle) => systemClock.clearTimeout(handle),
  whenIdle: (callback) => void requestIdleCallback(callback),
  onFailure: timerFailures.tell,
});

export const clock: Clock = Platform.OS === "android" ? { ...systemClock, ...longTimers } : systemClock;
