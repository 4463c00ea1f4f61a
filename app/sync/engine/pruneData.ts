import { logDb, serialiseError } from "../../core/logging";
import { dispatchAction, getState } from "../../core/store/bridge";
import { dbManager } from "../../database";
import { PRUNING_ORDER, pruneRecords } from "../../database/pruning";
import { dequeueDataPrune, selectDataToPrune } from "../../state/syncInfo";
import { inTurn } from "./exchange";

const pruneTable = async (tableName: string): Promise<void> => {
  try {
    const count = await pruneRecords(dbManager.connections.write, tableName);
    logDb("RECORDS_PRUNED", { tableName, count });
  } catch (error) {
    logDb("RECORDS_PRUNE_FAILED", { tableName, "%error": JSON.stringify(serialiseError(error)) });
  }
  await dispatchAction(dequeueDataPrune([tableName]));
};

/**
 * Deletes rows that the device no longer needs, in the tables that wait for it. Never during a download: rows that have
 * just come would seem to belong to nothing, and the server wouldn't send them again.
 */
export const pruneData = (): Promise<void> =>
  inTurn(async () => {
    const tables = [...(await getState(selectDataToPrune))];
    const place = (table: string) => PRUNING_ORDER.indexOf(table);
    for (const table of tables.sort((a, b) => place(a) - place(b))) await pruneTable(table);
  });
