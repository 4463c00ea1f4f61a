import { createListeners } from "../../platform/listeners";

/** Tells that somebody is about to be signed out. Unsaved entries are saved now, while the person is still known. */
export const leaving = createListeners<void>();
