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
 * Deletes what the device needs no more of the tables that wait for it. Between two downloads: in the middle of one,
 * rows that have just come would seem to belong to nothing, and the server would not send them again.
 */
export const pruneData = (): Promise<void> =>
  inTurn(async () => {
    const tables = [...(await getState(selectDataToPrune))];
    const place = (table: string) => PRUNING_ORDER.indexOf(table);
    for (const table of tables.sort((a, b) => place(a) - place(b))) await pruneTable(table);
  });
