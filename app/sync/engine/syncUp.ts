import { FILE_TYPES, HTTP_PARTIAL_SUCCESS } from "../../core/constants";
import { type FollowUp, logSyncUp } from "../../core/logging";
import { groupBy } from "../../core/records/groupBy";
import { getTime } from "../../core/time/serverTime";
import { type Connection, readNewColumns, type RowOf, type SqlRow, type SqlStatement } from "../../database";
import { type DirtyEvent, type Entity, File, findEntity } from "../../database/entities";
import { UPLOAD_ORDER } from "../../database/entities/uploadOrder";
import { quoteName, quoteNames } from "../../database/sql";
import type { HttpResponse } from "../../http/httpClient";
import { type ChangedRecords, SyncHttpClient, type SyncUpAnswer } from "../../http/syncHttpClient";
import type { FileUpload } from "../state/fileUpload";
import { inTurn } from "./exchange";
import { readLastSync } from "./lastSync";
import { tellOfLateAnswers } from "./lateAnswers";
import { noteSentRows } from "./overtakenRows";
import { provesTaken, requireServer } from "./proof";
import { findRefusal } from "./refusals";

/** Names a row with changes that the server doesn't have. */
export type Mark = RowOf<typeof DirtyEvent>;

/** Fills a temporary table, which each connection has for itself. */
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

/**
 * Divides rows into new and changed ones. A row that came from the server has a time from then, and counts as changed.
 */
const toChangedRecords = (entity: Entity, rows: readonly SqlRow[]): ChangedRecords => {
  const keys = Object.keys(rows[0] ?? {});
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

/** The rows of a table have the same columns, unless some lack a new one that is still empty. */
const byColumns = (rows: readonly SqlRow[]) => groupBy(rows, (row) => Object.keys(row).join());

interface ChangedRows {
  readonly changedRecords: readonly ChangedRecords[];
  readonly files: readonly SqlRow[];
}

/** Reads the marked rows. Deleted ones, and those of tables that are never uploaded, are left out. */
const readMarkedRows = async (connection: Connection, marks: readonly Mark[]): Promise<ChangedRows> => {
  const tables = [...groupIdsByTable(marks)].flatMap(([tableName, itemIds]) => {
    const entity = findEntity(tableName);
    return entity?.syncUp ? [{ entity, itemIds }] : [];
  });
  const newColumns = await readNewColumns(connection);
  const results = await connection.executeSql(
    tables.map(({ entity, itemIds }) => selectMarkedRows(entity, itemIds)),
    { verbose: true },
  );
  const changed = tables.flatMap(({ entity }, at) => {
    const rows = results[at]?.rows ?? [];
    return rows.length > 0 ? [{ entity, rows }] : [];
  });
  return {
    changedRecords: changed.flatMap(({ entity, rows }) =>
      [...byColumns(rows.map((row) => newColumns.known(entity, row))).values()].map((group) =>
        toChangedRecords(entity, group),
      ),
    ),
    files: changed.find(({ entity }) => entity === File)?.rows ?? [],
  };
};

/** Gives the server's answer, unless that refuses the rows. */
const post = async (
  connection: Connection,
  changedRecords: readonly ChangedRecords[],
): Promise<HttpResponse<SyncUpAnswer>> => {
  const tables = [...new Set(changedRecords.map(({ table }) => table))];
  const response = await SyncHttpClient.syncUp(await readLastSync(connection), tables, changedRecords);
  const refusal = findRefusal(response.data);
  if (refusal) throw refusal;
  return response;
};

/** Gives the version, in the server's seconds, by which it had taken the rows. */
const sendData = async (
  connection: Connection,
  changedRecords: readonly ChangedRecords[],
  log: FollowUp,
): Promise<number> => {
  let response = await post(connection, changedRecords);
  if (!provesTaken(response)) {
    await requireServer();
    // The first answer may have come from a network in which somebody has signed in since.
    response = await post(connection, changedRecords);
  }
  const { status, headers, data: answer } = response;
  // Servers that name no version have none ahead of the time of their answer.
  const time = answer.syncedTime ?? Math.floor((Date.parse(headers.date ?? "") || getTime()) / 1000);
  // The server has refused some rows. They stay here as they are, and are sent again after their next change.
  if (status !== HTTP_PARTIAL_SUCCESS) return time;
  log("syncUp partial success", { "%error": `logId: ${answer.logId}`, json: JSON.stringify(answer) });
  // If this fails, the rows are sent again and the server answers the same.
  await tellOfLateAnswers(connection, answer.data ?? []);
  return time;
};

/**
 * Leaves out rows that another upload has sent meanwhile: by now they may hold what the server has made of them. One that
 * was changed meanwhile has another mark, and goes with those that belong to it.
 */
const findUnsent = async (connection: Connection, waiting: readonly Mark[]): Promise<readonly Mark[]> => {
  const events = connection.getRepository("DirtyEvent");
  const marked = await events.find({ where: { itemId: { in: waiting.map(({ itemId }) => itemId) } } });
  const nameRow = ({ tableName, itemId }: Mark) => `${tableName}/${itemId}`;
  const unsent = new Set(marked.map(nameRow));
  return waiting.filter((mark) => unsent.has(nameRow(mark)));
};

const clearMarks = async (connection: Connection, marks: readonly Mark[]): Promise<void> => {
  const events = connection.getRepository("DirtyEvent");
  // Removes marks by their number: a row that was changed during the upload has a new one, which stays.
  events.delete(marks);
  await events.save({ durability: "NORMAL" });
};

/** Copies of databases for support are uploaded by themselves. */
const isToUpload = ({ uploaded, local, type }: SqlRow) =>
  !uploaded && local && type !== FILE_TYPES.SUPPORT_INFORMATION;

interface Sent {
  readonly tables: readonly string[];
  /** Rows of files that still have to be uploaded. */
  readonly filesToUpload: readonly FileUpload[];
}

/** Sends the marked rows and removes their marks. After a failure all marks are kept. */
export const syncUp = (connection: Connection, waiting: readonly Mark[]): Promise<Sent> =>
  inTurn(async () => {
    const marks = await findUnsent(connection, waiting);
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
