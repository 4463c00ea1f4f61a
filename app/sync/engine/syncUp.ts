import { FILE_TYPES } from "../../core/constants";
import { type FollowUp, logSyncUp } from "../../core/logging";
import { getTime } from "../../core/time/serverTime";
import type { Connection, RowOf, SqlRow, SqlStatement } from "../../database";
import { type DirtyEvent, type Entity, File, findEntity } from "../../database/entities";
import { UPLOAD_ORDER } from "../../database/entities/uploadOrder";
import { quoteName, quoteNames } from "../../database/sql";
import { type ChangedRecords, SyncHttpClient } from "../../http/syncHttpClient";
import type { FileUpload } from "../state/fileUpload";
import { inTurn } from "./exchange";
import { readLastSync } from "./lastSync";
import { tellOfLateAnswers } from "./lateAnswers";
import { noteSentRows } from "./overtakenRows";
import { findRefusal } from "./refusals";

/** Names a row that the server doesn't have yet as it stands here. */
export type Mark = RowOf<typeof DirtyEvent>;

const HTTP_PARTIAL_SUCCESS = 207;

/** Each connection has its own copy of this table. */
export const prepareSyncOrder = async (connection: Connection): Promise<void> => {
  const order = connection.getRepository("SyncUpOrder");
  order.createTable();
  order.append([
    [
      "INSERT OR REPLACE INTO SyncUpOrder (tableName, sortOrder) SELECT value, key + 1 FROM json_each(?)",
      [JSON.stringify(UPLOAD_ORDER)],
    ],
  ]);
  await order.save({ durability: "NORMAL" });
};

const groupIdsByTable = (marks: readonly Mark[]): ReadonlyMap<string, readonly string[]> => {
  const groups = new Map<string, string[]>();
  for (const { tableName, itemId } of marks) {
    const ids = groups.get(tableName);
    if (ids) ids.push(itemId);
    else groups.set(tableName, [itemId]);
  }
  return groups;
};

const sentColumns = (entity: Entity): readonly string[] =>
  entity.columns.filter(({ syncUp }) => syncUp).map(({ name }) => name);

const selectMarkedRows = (entity: Entity, itemIds: readonly string[]): SqlStatement => {
  const itemId = entity.primaryKeys.map(quoteName).join(" || ':' || ");
  return [
    `SELECT ${quoteNames(sentColumns(entity))} FROM ${quoteName(entity.tableName)}
     WHERE ${itemId} IN (SELECT value FROM json_each(?))`,
    [JSON.stringify(itemIds)],
  ];
};

/** A row that once came from the server carries the time of that, and goes up as an updated one. */
const toChangedRecords = (entity: Entity, rows: readonly SqlRow[]): ChangedRecords => {
  const keys = sentColumns(entity);
  const valuesOf = (row: SqlRow) => keys.map((key) => row[key]);
  const insertedRecords = rows.filter((row) => !row.syncedTime).map(valuesOf);
  const updatedRecords = rows.filter((row) => row.syncedTime).map(valuesOf);
  return {
    table: entity.tableName,
    keys,
    ...(insertedRecords.length > 0 && { insertedRecords }),
    ...(updatedRecords.length > 0 && { updatedRecords }),
  };
};

interface ChangedRows {
  readonly changedRecords: readonly ChangedRecords[];
  readonly files: readonly SqlRow[];
}

/** The marked rows as they stand now. What no longer exists, or never goes up, is left out. */
const readMarkedRows = async (connection: Connection, marks: readonly Mark[]): Promise<ChangedRows> => {
  const tables = [...groupIdsByTable(marks)].flatMap(([tableName, itemIds]) => {
    const entity = findEntity(tableName);
    return entity?.syncUp ? [{ entity, itemIds }] : [];
  });
  const results = await connection.executeSql(
    tables.map(({ entity, itemIds }) => selectMarkedRows(entity, itemIds)),
    { verbose: true },
  );
  const changed = tables.flatMap(({ entity }, at) => {
    const rows = results[at]?.rows ?? [];
    return rows.length > 0 ? [{ entity, rows }] : [];
  });
  return {
    changedRecords: changed.map(({ entity, rows }) => toChangedRecords(entity, rows)),
    files: changed.find(({ entity }) => entity === File)?.rows ?? [],
  };
};

/** Gives the servers' time, in seconds, by which they have taken the rows. */
const sendData = async (
  connection: Connection,
  changedRecords: readonly ChangedRecords[],
  log: FollowUp,
): Promise<number> => {
  const {
    status,
    headers,
    data: answer,
  } = await SyncHttpClient.syncUp(
    await readLastSync(connection),
    changedRecords.map(({ table }) => table),
    changedRecords,
  );
  const refusal = findRefusal(answer);
  if (refusal) throw refusal;
  // The request may have been long on its way there, and the answer back.
  const answered = Date.parse(headers.date ?? "") || getTime();
  const time = Math.floor(answered / 1000);
  // The rows stay on the device as they were entered, and go up again once somebody changes them.
  if (status !== HTTP_PARTIAL_SUCCESS) return time;
  log("syncUp partial success", { "%error": `logId: ${answer.logId}`, json: JSON.stringify(answer) });
  // When it fails, the rows go up again and the server says it once more.
  await tellOfLateAnswers(connection, answer.data ?? []);
  return time;
};

const clearMarks = async (connection: Connection, marks: readonly Mark[]): Promise<void> => {
  const events = connection.getRepository("DirtyEvent");
  // By number: a row that changed while it was on its way has a new mark.
  events.delete(marks);
  await events.save({ durability: "NORMAL" });
};

/** Support copies of databases travel on their own. */
const isToUpload = ({ uploaded, local, type }: SqlRow) =>
  !uploaded && local && type !== FILE_TYPES.SUPPORT_INFORMATION;

interface Sent {
  readonly tables: readonly string[];
  /** Rows of files that still have to follow. */
  readonly filesToUpload: readonly FileUpload[];
}

/** Sends the marked rows and takes their marks away. After a failure all marks are still there. */
export const syncUp = (connection: Connection, marks: readonly Mark[]): Promise<Sent> =>
  inTurn(async () => {
    const ids = groupIdsByTable(marks);
    const sent = [...ids].map(([tableName, itemIds]) => ({ tableName, itemIds }));
    const log = logSyncUp("syncUp start", { json: JSON.stringify(sent) });
    const { changedRecords, files } = await readMarkedRows(connection, marks);
    if (changedRecords.length > 0) noteSentRows(ids, await sendData(connection, changedRecords, log));
    await clearMarks(connection, marks);
    return {
      tables: changedRecords.map(({ table }) => table),
      filesToUpload: files.filter(isToUpload) as unknown as readonly FileUpload[],
    };
  });
