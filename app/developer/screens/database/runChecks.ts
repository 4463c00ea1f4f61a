import { logDb } from "../../../core/logging";
import { checkIsTokenOk } from "../../../credentials/tokens";
import { dbManager, quoteName, type SqlRow, type SqlStatement } from "../../../database";
import { missingSubListsQuery, missingTemplatesQuery } from "../../../settings/dataChecks";
import { outdatedListTemplatesQuery } from "../../../sync/engine/outdatedListTemplates";
import { findLabelsWithCache } from "./labelCaches";

// Uses the connection directly: if the database was closed meanwhile, this fails the check, where `dbManager` would
// wait for ever.
const read = ([sql, params]: SqlStatement): Promise<readonly SqlRow[]> =>
  dbManager.connections.read.runQuery(sql, params);

const countRows = async (query: SqlStatement): Promise<number> => (await read(query)).length;

export interface TableCount {
  readonly name: string;
  /** Null if the table could not be read. */
  readonly count: number | null;
}

const countTable = async (name: string): Promise<TableCount> => {
  try {
    const [row] = await read([`SELECT COUNT(*) AS count FROM ${quoteName(name)}`]);
    return { name, count: Number(row?.count) };
  } catch (error) {
    logDb.error("TABLE_NOT_COUNTED", error, { tableName: name });
    return { name, count: null };
  }
};

/** Counts one table after the other, so that somebody who works on the tablet never waits for more than one. */
const countTables = async (signal: AbortSignal): Promise<readonly TableCount[]> => {
  const counts: TableCount[] = [];
  for (const { name } of await read(["SELECT name FROM sqlite_master WHERE type = 'table'"]))
    if (!signal.aborted) counts.push(await countTable(String(name)));
  return counts;
};

const CHECKS = {
  itemsWithNoTemplates: () => countRows(missingTemplatesQuery),
  missingSublistInstances: () => countRows(missingSubListsQuery),
  outdatedListTemplates: () => countRows(outdatedListTemplatesQuery),
  isTokenOk: checkIsTokenOk,
  labelsWithCache: findLabelsWithCache,
  tableData: countTables,
};
type Checks = typeof CHECKS;

export const FAILED = "failed";

/** The results of the checks so far. One that isn't there has not ended yet. */
export type Findings = {
  readonly [Name in keyof Checks]?: Awaited<ReturnType<Checks[Name]>> | typeof FAILED;
};

/** Runs one check after the other until all have ended, or the signal stops it. The others go on if one fails. */
export const runChecks = async (report: (finding: Findings) => void, signal: AbortSignal): Promise<void> => {
  for (const [name, check] of Object.entries(CHECKS)) {
    if (signal.aborted) return;
    const finding = await check(signal).catch((error: unknown) => {
      logDb.error("CHECK_FAILED", error, { name });
      return FAILED;
    });
    if (!signal.aborted) report({ [name]: finding });
  }
};
