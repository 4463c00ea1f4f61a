import { createListeners } from "../platform/listeners";

/** The names of files of which a part could not be read, each time that happens. */
export const damageReports = createListeners<string>();
