import { getId } from "../../core/globalId";
import type { Connection } from "../../database";
import type { PrintLabel, PrintObject } from "./PrintObject";

/** A template's versions share its `parentId`. */
const LATEST_VERSION = `SELECT max(syncedTime) AS version FROM (
  SELECT syncedTime FROM DateCode WHERE id IN (SELECT value FROM json_each(?1))
  UNION ALL SELECT syncedTime FROM DateCodeTemplate WHERE parentId IN (
    SELECT parentId FROM DateCodeTemplate WHERE id IN (SELECT value FROM json_each(?2)))
  UNION ALL SELECT syncedTime FROM Product WHERE id IN (SELECT value FROM json_each(?3))
  UNION ALL SELECT syncedTime FROM ProductVariable WHERE productId IN (SELECT value FROM json_each(?3)))`;

/**
 * Changes when the company changes something that the job keeps: its labels and templates, and what the products say if that
 * was taken over together with what somebody entered. Otherwise it is read for each print.
 */
export async function readVersion(
  { jobs, renderContext }: Pick<PrintObject, "jobs" | "renderContext">,
  connection: Pick<Connection, "runQuery">,
): Promise<unknown> {
  const idsOf = (read: (label: PrintLabel) => string | undefined) =>
    JSON.stringify(jobs.map(({ label }) => getId(read(label)) ?? ""));
  const [latest] = await connection.runQuery(LATEST_VERSION, [
    idsOf(({ id }) => id),
    idsOf(({ template }) => template.id),
    renderContext ? idsOf(({ product }) => product?.id) : "[]",
  ]);
  return latest?.version;
}
