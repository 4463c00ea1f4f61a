import { ClockPunch, ShiftActivity } from "../../app/database/entities";
import { readRecord, removeRecord, writeRecord } from "../data/records";
import { type Row, type SyncedTable, tableOf } from "../data/tables";
import type { Intake, ReceivedRows } from "./intake";
import { joinSpans } from "./spans";

const PUNCH = tableOf(ClockPunch);
const BREAK = tableOf(ShiftActivity);

/** A punch or break that says what an earlier one says too. It keeps its times, but doesn't count. */
const REPEATED = "RepeatedPunch";

const isRepeated = ({ database }: Intake, { id, active }: Row): boolean =>
  active !== 1 && readRecord(database, REPEATED, String(id)) !== undefined;

/** Those that count, and those that repeat them. */
const readRows = (intake: Intake, sql: string, value: Row[string]): readonly Row[] =>
  intake.database.query(sql, value).filter((row) => row.active === 1 || isRepeated(intake, row));

/** Also when somebody has gone as another device had it, whose word was overwritten since. */
function join(
  { database }: Intake,
  { name }: SyncedTable,
  rows: readonly Row[],
  [start, end]: readonly [string, string],
) {
  const sent = database.query(
    `SELECT itemId, json_extract(row, ?) AS time FROM ReceivedRow
      WHERE tableName = ? AND itemId IN (SELECT value FROM json_each(?)) ORDER BY time`,
    `$.${end}`,
    name,
    JSON.stringify(rows.map(({ id }) => id)),
  );
  return joinSpans(
    rows.map((row) => {
      const times = [...sent.filter(({ itemId }) => itemId === row.id).map(({ time }) => time), row[end]];
      const ends = times.filter((time) => typeof time === "number");
      return { row, id: String(row.id), start: Number(row[start]), ends };
    }),
  );
}

function settle(intake: Intake, table: SyncedTable, row: Row, changes: Row): void {
  if (Object.entries(changes).every(([name, value]) => row[name] === value)) return;
  const id = String(row.id);
  if (changes.active === 0) writeRecord(intake.database, REPEATED, { id });
  else if (row.active !== 1) removeRecord(intake.database, REPEATED, id);
  intake.update(table, row, changes);
}

/** A repeated punch becomes a version of the one that counts. Gives the punches that count, in their order. */
function settleWork(intake: Intake, punches: readonly Row[]) {
  const spans = join(intake, PUNCH, punches, ["clockIn", "clockOut"]);
  const families = new Map(
    punches.map((row) => [row.id, isRepeated(intake, row) ? row.id : (row.parentId ?? row.id)]),
  );
  for (const { row, id, end, within } of spans) {
    const parentId = families.get(within) ?? within;
    settle(intake, PUNCH, row, { clockOut: end, parentId, active: id === within ? 1 : 0 });
  }
  return spans
    .filter(({ id, within }) => id === within)
    .map(({ id, start }) => ({ start, family: families.get(id) ?? id }))
    .toSorted((one, other) => one.start - other.start);
}

/** Breaks belong to the punch in which they began, whichever one the tablet knew. */
function settleBreaks(intake: Intake, punches: readonly Row[], counted: ReturnType<typeof settleWork>): void {
  const breaks = readRows(
    intake,
    `SELECT * FROM ${BREAK.name} WHERE clockPunchId IN (SELECT value FROM json_each(?)) ORDER BY id`,
    JSON.stringify(punches.flatMap(({ id, parentId }) => [id, parentId])),
  );
  const homeOf = ({ startTime, clockPunchId }: Row) =>
    counted.findLast(({ start }) => start <= Number(startTime))?.family ?? clockPunchId ?? null;
  for (const home of new Set(breaks.map(homeOf))) {
    const own = breaks.filter((row) => homeOf(row) === home);
    for (const { row, id, end, within } of join(intake, BREAK, own, ["startTime", "endTime"]))
      settle(intake, BREAK, row, { endTime: end, clockPunchId: home, active: id === within ? 1 : 0 });
  }
}

/**
 * Two tablets that clock the same person in have not heard of each other. Who is paid by the hour has come once and gone once,
 * so what they say is put together.
 */
export function settlePunches(intake: Intake, updates: readonly ReceivedRows[]): void {
  const idsFrom = (table: SyncedTable, column: string) =>
    updates.flatMap((update) => (update.table === table ? update.rows.map((row) => row[column]) : []));
  const ids = [...idsFrom(PUNCH, "id"), ...idsFrom(BREAK, "clockPunchId")];
  if (ids.length === 0) return;
  const people = intake.database.query(
    `SELECT DISTINCT personId FROM ${PUNCH.name} WHERE id IN (SELECT value FROM json_each(?)) ORDER BY personId`,
    JSON.stringify(ids),
  );
  for (const { personId = null } of people) {
    const sql = `SELECT * FROM ${PUNCH.name} WHERE personId = ? AND clockIn IS NOT NULL ORDER BY id`;
    const punches = readRows(intake, sql, personId);
    settleBreaks(intake, punches, settleWork(intake, punches));
  }
}
