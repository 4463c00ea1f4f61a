import { createListeners } from "../../platform/listeners";

/** Tells that somebody is about to be signed out: what they have begun to enter is saved now, in their name. */
export const leaving = createListeners<void>();
