import dbManager from "../DBManager";
import { LATEST_MIGRATION } from "./latest";

/** A newer version of the application changed the tables, and this one does not find its way in them. */
export class NewerDatabaseError extends Error {
  override readonly name = "NewerDatabaseError";
}

/** Start-up works with most databases of newer versions. Where it fails, that is the reason that helps people. */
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
