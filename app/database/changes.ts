import { createListeners } from "../platform/listeners";

interface Changes {
  readonly fileName: string;
  readonly tables: readonly string[];
}

/** The tables of which a batch changed rows, each time that one did. */
export const changeReports = createListeners<Changes>();
