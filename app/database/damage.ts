import { createListeners } from "../platform/listeners";

/** Tells the name of a database file of which a part couldn't be read. */
export const damageReports = createListeners<string>();
