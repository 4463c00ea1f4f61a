import dbManager from "../DBManager";
import { LATEST_MIGRATION } from "./latest";

/** The tables were changed by a newer version of the application, and this one can't work with them. */
export class NewerDatabaseError extends Error {
  override readonly name = "NewerDatabaseError";
}

/**
 * The error to show for a failed start: that the database comes from a newer version, if it does. Start-up works with
 * most of these, so this is looked for only after a failure.
 */
export async function explainFailure(error: unknown): Promise<unknown> {
  if (!(error instanceof Error && error.name === "Error") || dbManager.currentDB === null) return error;
  try {
    const [row] = await dbManager.runReadQuery("SELECT max(name) AS latest FROM Migration");
    const isNewer = String(row?.latest ?? "") > LATEST_MIGRATION;
    return isNewer ? new NewerDatabaseError(error.message, { cause: error }) : error;
  } catch {
    return error;
  }
}
