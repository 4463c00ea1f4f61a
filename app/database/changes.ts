import { createListeners } from "../platform/listeners";

interface Changes {
  readonly fileName: string;
  readonly tables: readonly string[];
}

/** Tells the tables of which a batch has changed rows. */
export const changeReports = createListeners<Changes>();
