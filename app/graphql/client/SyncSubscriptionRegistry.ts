import { logSyncDown } from "../../core/logging";
import { getState } from "../../core/store/bridge";
import type { State } from "../../core/store/state";
import dbManager from "../../database/DBManager";
import { followTables } from "../../database/followTables";

/** Null while nobody knows what a query reads. Then every change can matter to it. None for what no table tells of. */
type Tables = readonly string[] | null;

interface Subscription {
  readonly name: string;
  readonly getTables: () => Tables;
  readonly callback: () => void;
  /** Asks the server and not the location's database. */
  readonly online: boolean;
  /** The tables whose rows have changed since the query was last told to run. */
  readonly changed: Set<string>;
}

const subscriptions = new Set<Subscription>();

const reads = ({ getTables }: Subscription, changed: ReadonlySet<string>): boolean =>
  changed.size > 0 && (getTables()?.some((table) => changed.has(table)) ?? true);

/** Gives how many different queries that were. */
const runAgain = (isOutdated: (subscription: Subscription) => boolean): number => {
  const outdated = [...subscriptions].filter(isOutdated);
  for (const { callback, changed } of outdated) {
    changed.clear();
    callback();
  }
  return new Set(outdated.map(({ name }) => name)).size;
};

const noteChanges = (tables: readonly string[]) => {
  for (const { changed } of subscriptions) for (const table of tables) changed.add(table);
};

const followDatabase = (): void =>
  void runAgain((subscription) => !subscription.online && reads(subscription, subscription.changed));

// A query that runs before writing pauses has read what changed until then, and need not run once more.
dbManager.onChange(noteChanges);
followTables(null, followDatabase);

/** Has live queries run again when rows of their tables changed. */
export const SyncSubscriptionRegistry = {
  /** From now on. `name` is the query's. Gives the function that ends the subscription. */
  subscribe(name: string, getTables: () => Tables, callback: () => void, online = false): () => void {
    const subscription = { name, getTables, callback, online, changed: new Set<string>() };
    subscriptions.add(subscription);
    return () => void subscriptions.delete(subscription);
  },

  /** For synchronisation, once the server's rows are committed: the server has newer answers too. */
  async update(changedTables: readonly string[]): Promise<void> {
    noteChanges(changedTables);
    const count = runAgain((subscription) => reads(subscription, subscription.changed));
    const path = await getState(selectPath);
    logSyncDown("POST_SYNC_DOWN_RELAY_SUBSCRIPTIONS_UPDATED", { count, path });
  },

  /** For whoever has saved something, and looks for it on the screen. */
  showSaved: followDatabase,

  /** Once the server has taken rows of this device: only now are they in its answers. */
  showSent(tables: readonly string[]): void {
    const sent = new Set(tables);
    runAgain((subscription) => subscription.online && reads(subscription, sent));
  },

  /** For whoever has changed something at the server. */
  askServerAgain(): void {
    runAgain(({ online }) => online);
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
  const unsent = new Set(marked.map(({ tableName }) => String(tableName)));
  runAgain((subscription) => !subscription.online && reads(subscription, unsent));
};
