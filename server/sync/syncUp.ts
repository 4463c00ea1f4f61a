/*
 * Turns what a device has sent into checked rows and stores them in the location's database.
 * readRows looks at the message as a whole and throws at the first thing that doesn't fit a synced
 * table. storeRows then judges row by row: one without a fault is merged, one with a fault is only
 * named in the answer. The merge and the steps after it share one Intake, which also gathers what
 * goes back to the sender and on to other devices.
 */
import { isRecord } from "../../app/core/records/json";
import type { RefusedRecord, TableRows } from "../../app/http/syncHttpClient";
import type { LocationDatabase } from "../data/locationDatabase";
import {
  CHANGE_TIME,
  completeRow,
  findTooLarge,
  type Row,
  type SyncedTable,
  syncedTables,
  type Value,
} from "../data/tables";
import { Refusal } from "../http/call";
import { reviseProcesses } from "../processes/run";
import { settleAssignments } from "./assignments";
import { isStillLost } from "./deletedLists";
import { Intake, type ReceivedRows } from "./intake";
import { keepReplacedAnswers } from "./keepReplacedAnswers";
import { settleLeavers } from "./leavers";
import { mergeRow } from "./merge";
import { settlePhotoItems } from "./photoItems";
import { settlePunches } from "./punches";

/**
 * The code 400 stands in the body, beside the 200 that Refusal gets first.
 */
const refuse = (message: string) => new Refusal(200, message, { error: true, statusCode: 400, message });

/**
 * Booleans, objects and nested lists fail here, and in readRows one such value refuses the whole
 * message, not just its row.
 */
const isValue = (value: unknown): value is Value =>
  value === null || typeof value === "string" || typeof value === "number";

/**
 * Reads the rows that a device sends. Devices send new and changed rows in separate fields, named by `recordFields`,
 * which mean the same here.
 */
export function readRows(
  updates: unknown,
  recordFields: readonly string[],
  comesUp = ({ syncUp }: SyncedTable) => syncUp,
): readonly ReceivedRows[] {
  if (!Array.isArray(updates)) throw refuse("The changed rows are no list");
  return updates.map((update: unknown) => {
    if (!isRecord(update)) throw refuse("A table's rows are no object");
    const table = typeof update.table === "string" ? syncedTables.get(update.table) : undefined;
    if (!table || !comesUp(table)) throw refuse(`Rows of "${String(update.table)}" do not come up`);
    // Keys that are no list count as none, so the check for primary keys below refuses the
    // message.
    const keys: readonly unknown[] = Array.isArray(update.keys) ? update.keys : [];
    const unknown = keys.find(
      (key) => typeof key !== "string" || !(table.received.has(key) || key === CHANGE_TIME),
    );
    if (unknown !== undefined)
      throw refuse(`"${table.name}" has no column ${JSON.stringify(unknown)} that comes up`);
    const missing = table.entity.primaryKeys.find((key) => !keys.includes(key));
    if (missing !== undefined) throw refuse(`Rows of "${table.name}" lack their key "${missing}"`);

    // A field that is absent or no list adds no rows. The others are joined in the order of
    // `recordFields`.
    const lists = recordFields.flatMap((field) => (Array.isArray(update[field]) ? update[field] : []));
    const rows = lists.map((values: unknown): Row => {
      if (!Array.isArray(values) || values.length !== keys.length || !values.every(isValue))
        throw refuse(`A row of "${table.name}" does not fit its columns`);
      // With the keys "id" and "start", the values ["a", 5] become { id: "a", start: 5 }. The
      // lengths are known to be equal by now.
      return Object.fromEntries(keys.map((key, at) => [key, values[at] ?? null]));
    });
    return { table, rows };
  });
}

/**
 * Gives the first fault found as text for the device, or undefined if the row can be merged.
 */
function findFault(database: LocationDatabase, table: SyncedTable, row: Row): string | undefined {
  const { entity } = table;
  const values = completeRow(table, row);
  // Devices leave out columns that they don't know yet, which only matters in a new row.
  const isNeeded = (name: string) => name in row || !database.find(table, row);
  // A null counts as a fault if the device has named the column itself or the row is new. The
  // database is asked last, so only for columns that are empty.
  const empty = entity.columns.find(
    ({ name, nullable }) => !nullable && values[name] === null && isNeeded(name),
  );
  if (empty) return `"${empty.name}" is empty`;
  if (Number.isNaN(Number(row[CHANGE_TIME] ?? 0))) return `"${CHANGE_TIME}" is no time`;
  const tooLarge = findTooLarge(table, row);
  if (tooLarge !== undefined) return `"${tooLarge}" is too large`;
  return entity.primaryKeys.some((key) => row[key] === null) ? "The key is empty" : undefined;
}

export interface Received {
  readonly refused: readonly RefusedRecord[];
  /** Rows that other devices have to hear of. */
  readonly changed: readonly TableRows[];
}

/** Stores all rows or none. A row that can't be taken is named in the answer, and does not keep the others away. */
export function storeRows(
  database: LocationDatabase,
  updates: readonly ReceivedRows[],
  {
    deviceId,
    lastSync,
    refuses,
  }: {
    readonly deviceId: string;
    readonly lastSync?: number;
    /**
     * Asked before findFault, so rows of a table that it names are turned down without being
     * looked at.
     */
    readonly refuses?: (table: string) => boolean;
  },
): Received {
  return database.transaction(() => {
    const refused: RefusedRecord[] = [];
    const intake = new Intake(database, deviceId, lastSync);
    intake.forgetTold(updates);
    for (const { table, rows } of updates) {
      for (const row of rows) {
        const reason = refuses?.(table.name) ? "Refused on request" : findFault(database, table, row);
        if (reason === undefined) mergeRow(intake, table, row);
        else refused.push({ table: table.name, itemId: table.entity.getDirtyItemId(row), reason });
      }
    }
    // What follows works on the message as a whole, so each row has to be merged or refused first.
    intake.end();
    settlePhotoItems(intake, updates);
    keepReplacedAnswers(intake, updates);
    settlePunches(intake, updates);
    reviseProcesses(intake, updates);
    settleLeavers(intake, updates);
    settleAssignments(intake, updates);
    // Asked after the steps above, so it judges the lists as this message leaves them.
    const untold = intake.tellUntold().filter((answer) => isStillLost(intake, answer));
    // Read last, since settling can change further rows through the intake.
    return { refused: [...refused, ...untold], changed: intake.changed() };
  });
}
