import { createListeners } from "../listeners";

/** What a timer's callback has thrown where nobody else would hear of it. The log lies above, and listens. */
export const timerFailures = createListeners<unknown>();
