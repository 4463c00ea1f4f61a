import { logSyncDown } from "../../core/logging";
import { getState } from "../../core/store/bridge";
import type { State } from "../../core/store/state";
import dbManager from "../../database/DBManager";
import { followTables } from "../../database/followTables";

/**
 * The tables that a query reads. Null while nobody knows them: every change can matter then. Empty when no table tells
 * of its data.
 */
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

/** Gives how many different queries it has told to run. */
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

// Changes are noted at once. A query that starts before writing pauses has read them, and isn't run again for them.
dbManager.onChange(noteChanges);
followTables(null, followDatabase);

/** Has live queries run again when rows of their tables changed. */
export const SyncSubscriptionRegistry = {
  /** Has `callback` called whenever the query called `name` is to run again. Gives the function that ends it. */
  subscribe(name: string, getTables: () => Tables, callback: () => void, online = false): () => void {
    const subscription = { name, getTables, callback, online, changed: new Set<string>() };
    subscriptions.add(subscription);
    return () => void subscriptions.delete(subscription);
  },

  /** Synchronisation calls this once the server's rows are committed. The server's own answers have changed too. */
  async update(changedTables: readonly string[]): Promise<void> {
    noteChanges(changedTables);
    const count = runAgain((subscription) => reads(subscription, subscription.changed));
    const path = await getState(selectPath);
    logSyncDown("POST_SYNC_DOWN_RELAY_SUBSCRIPTIONS_UPDATED", { count, path });
  },

  /** After a save, local queries show it at once and not after the pause. */
  showSaved: followDatabase,

  /** The server's answers have this device's rows only after they were sent. */
  showSent(tables: readonly string[]): void {
    const sent = new Set(tables);
    runAgain((subscription) => subscription.online && reads(subscription, sent));
  },

  /** After a save at the server, all queries to it run again. With a name, only those called so do. */
  askServerAgain(name?: string): void {
    runAgain((subscription) => subscription.online && (name === undefined || subscription.name === name));
  },
};

const selectPath = (state: State) => state.router.location.pathname;

/**
 * An answer of the server brings its older value of rows that are still to be sent into the record store, which all
 * queries share. Running the local queries over such rows again puts that right.
 */
export const restoreUnsentRows = async (): Promise<void> => {
  if (![...subscriptions].some(({ online }) => !online)) return;
  const marked = await dbManager.runReadQuery("SELECT DISTINCT tableName FROM DirtyEvent");
  const unsent = new Set(marked.map(({ tableName }) => String(tableName)));
  runAgain((subscription) => !subscription.online && reads(subscription, unsent));
};
