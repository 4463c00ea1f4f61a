import { createListeners } from "../listeners";

/** What timers' callbacks have thrown. The log, which this layer must not import, listens to it. */
export const timerFailures = createListeners<unknown>();
