import { createListeners } from "../platform/listeners";

/** In place of a damaged database there is a new one, which has all that the server didn't have of the old one. */
export class DatabaseReplacedError extends Error {
  override readonly name = "DatabaseReplacedError";
}

/** Tells the name of a database file of which a part couldn't be read. */
export const damageReports = createListeners<string>();
