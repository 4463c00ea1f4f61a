import { logSyncDown } from "../../core/logging";
import { getState } from "../../core/store/bridge";
import type { State } from "../../core/store/state";
import dbManager from "../../database/DBManager";
import { readerWriter } from "./ReaderWriter";

interface Subscription {
  readonly name: string;
  readonly tables: readonly string[];
  readonly callback: () => void;
  /** Asks the server and not the location's database. */
  readonly online: boolean;
}

const subscriptions = new Set<Subscription>();

const notify = (changedTables: readonly string[], isMeant: (subscription: Subscription) => boolean) => {
  const names = new Set<string>();
  for (const subscription of subscriptions) {
    if (!isMeant(subscription) || !subscription.tables.some((table) => changedTables.includes(table)))
      continue;
    names.add(subscription.name);
    subscription.callback();
  }
  return names;
};

/** Tells live queries that their tables changed past the record store. */
export const SyncSubscriptionRegistry = {
  /** `name` is the query's. Gives the function that ends the subscription. */
  subscribe(name: string, tables: readonly string[], callback: () => void, online = false): () => void {
    const subscription = { name, tables, callback, online };
    subscriptions.add(subscription);
    return () => void subscriptions.delete(subscription);
  },

  /** For synchronisation, once the server's rows are committed. */
  async update(changedTables: readonly string[]): Promise<void> {
    // A live query that is loading takes no notice below; what it reads now is read again instead.
    readerWriter.refuseRunningReads();
    const count = notify(changedTables, () => true).size;
    const path = await getState(selectPath);
    logSyncDown("POST_SYNC_DOWN_RELAY_SUBSCRIPTIONS_UPDATED", { count, path });
  },
};

const selectPath = (state: State) => state.router.location.pathname;

/**
 * An answer of the server lands in the same record store and shows its older value of whatever is still to be
 * sent. The local queries over such rows put that right.
 */
export const restoreUnsentRows = async (): Promise<void> => {
  if (![...subscriptions].some(({ online }) => !online)) return;
  const marked = await dbManager.runReadQuery("SELECT DISTINCT tableName FROM DirtyEvent");
  notify(
    marked.map(({ tableName }) => String(tableName)),
    ({ online }) => !online,
  );
};
