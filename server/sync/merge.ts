import type { LocationDatabase } from "../data/locationDatabase";
import { CHANGE_TIME, type Row, type SyncedTable, type Value } from "../data/tables";

/** Once a list is finished, no device that has not heard of it opens it again. */
const FINISHED = ["completionTime", "submitTime", "submitPersonId"];
const FINISHED_TABLES = new Set(["ListInstance", "WorkOrderInstance", "AssetInstance"]);

const same = (a: Value | undefined, b: Value | undefined) => (a ?? null) === (b ?? null);

interface ReceivedRow {
  readonly table: SyncedTable;
  /** As sent, `syncedTime` included: it names the version that the device started from. */
  readonly row: Row;
  readonly deviceId: string;
  readonly time: number;
}

/**
 * Takes in one row. Only what the device changed since the version that it started from counts; in a column that
 * both sides changed, the later arrival stands. Says whether devices have to hear of it.
 */
export function mergeRow(database: LocationDatabase, { table, row, deviceId, time }: ReceivedRow): boolean {
  const startedFrom = Number(row[CHANGE_TIME] ?? 0);
  const itemId = table.entity.getDirtyItemId(row);
  const current = database.find(table, row);
  const received = Object.fromEntries(Object.entries(row).filter(([name]) => name !== CHANGE_TIME));

  if (!current) {
    database.insert(table, received, time);
    remember(database, { deviceId, table, itemId, startedFrom, received });
    return true;
  }

  const before =
    lastReceived(database, { deviceId, table, itemId, startedFrom }) ??
    database.versionAt(table, current, startedFrom);
  const finished = FINISHED_TABLES.has(table.name) && current.completionTime != null;
  const changes = Object.fromEntries(
    Object.entries(received).filter(([name, value]) => {
      if (same(value, current[name]) || (before && same(value, before[name]))) return false;
      return !(finished && value === null && FINISHED.includes(name));
    }),
  );
  remember(database, { deviceId, table, itemId, startedFrom, received });

  // A device that holds back newer server rows while its own wait must get the merged row afterwards.
  const merged = { ...current, ...changes };
  const differs = Object.entries(received).some(([name, value]) => !same(value, merged[name]));
  if (Object.keys(changes).length === 0 && !differs) return false;
  database.update(table, current, changes, time);
  return true;
}

interface Sender {
  readonly deviceId: string;
  readonly table: SyncedTable;
  readonly itemId: string;
  readonly startedFrom: number;
}

/**
 * What the device sent before from the same version. Until it gets the row anew, its next change starts from there;
 * and a batch that comes twice, because its answer was lost, changes nothing the second time.
 */
function lastReceived(
  database: LocationDatabase,
  { deviceId, table, itemId, startedFrom }: Sender,
): Row | undefined {
  const stored = database.query(
    "SELECT row FROM ReceivedRow WHERE deviceId = ? AND tableName = ? AND itemId = ? AND startedFrom = ?",
    deviceId,
    table.name,
    itemId,
    startedFrom,
  )[0];
  return stored && (JSON.parse(String(stored.row)) as Row);
}

function remember(
  database: LocationDatabase,
  { deviceId, table, itemId, startedFrom, received }: Sender & { readonly received: Row },
): void {
  database
    .prepare(
      "INSERT OR REPLACE INTO ReceivedRow (deviceId, tableName, itemId, startedFrom, row) VALUES (?, ?, ?, ?, ?)",
    )
    .run(deviceId, table.name, itemId, startedFrom, JSON.stringify(received));
}
