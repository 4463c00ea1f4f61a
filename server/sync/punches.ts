import { groupBy } from "../../app/core/records/groupBy";
import { ClockPunch, CompanyGlobalSettings, Person, ShiftActivity } from "../../app/database/entities";
import type { LocationDatabase } from "../data/locationDatabase";
import { readRecord, removeRecord, writeRecord } from "../data/records";
import { type Row, type SyncedTable, tableOf } from "../data/tables";
import type { Intake, ReceivedRows } from "./intake";
import { joinSpans, type Span } from "./spans";

const PUNCH = tableOf(ClockPunch);
const BREAK = tableOf(ShiftActivity);
const PERSON = tableOf(Person);

/** Seconds. Nobody works for longer, whatever the company allows. */
const LONGEST = 16 * 3600;

/** Seconds after which somebody who is still clocked in has forgotten to clock out. */
export function readLongestSpan(database: LocationDatabase): number {
  const [settings] = database.query(`SELECT maxShiftSeconds FROM ${tableOf(CompanyGlobalSettings).name}`);
  return Math.min(Number(settings?.maxShiftSeconds) || LONGEST, LONGEST);
}

/** Marks a punch or break that repeats an earlier one: it keeps its times, but doesn't count. */
const REPEATED = "RepeatedPunch";

const isRepeated = ({ database }: Intake, { id, active }: Row): boolean =>
  active !== 1 && readRecord(database, REPEATED, String(id)) !== undefined;

/** Punches or breaks that count, and those that are marked as repeating them. */
const readRows = (intake: Intake, sql: string, value: Row[string]): readonly Row[] =>
  intake.database.query(sql, value).filter((row) => row.active === 1 || isRepeated(intake, row));

/** In unix seconds. By hand, people enter later when it was. */
interface End {
  readonly time: number;
  readonly entered: number;
}

/**
 * Rows with every end that devices have sent for them. The end in the row itself was worked out from these, and may
 * come out differently by now.
 */
function readSpans(
  { database }: Intake,
  { name }: SyncedTable,
  rows: readonly Row[],
  [start, end]: readonly [string, string],
) {
  const sent = database.query(
    `SELECT itemId, json_extract(row, ?) AS time, json_extract(row, '$.updateTime') AS entered FROM ReceivedRow
      WHERE tableName = ? AND itemId IN (SELECT value FROM json_each(?)) ORDER BY time`,
    `$.${end}`,
    name,
    JSON.stringify(rows.map(({ id }) => id)),
  );
  const said = groupBy(sent, ({ itemId }) => String(itemId));
  return rows.map((row) => {
    const id = String(row.id);
    const began = Number(row[start]);
    const given = (said.get(id) ?? [{ time: row[end], entered: row.updateTime }]).flatMap(
      ({ time, entered }): End[] =>
        // With a wrong clock a device may send an end before the start.
        typeof time === "number" ? [{ time: Math.max(began, time), entered: Number(entered) }] : [],
    );
    return { row, id, start: began, given, ends: given.map(({ time }) => time) };
  });
}

function settle(intake: Intake, table: SyncedTable, row: Row, changes: Row): void {
  if (Object.entries(changes).every(([name, value]) => row[name] === value)) return;
  const id = String(row.id);
  if (changes.active === 0) writeRecord(intake.database, REPEATED, { id });
  else if (row.active !== 1) removeRecord(intake.database, REPEATED, id);
  intake.update(table, row, changes);
}

/** Makes each repeated punch a version of the punch that counts. Gives those that count, in their order. */
function settleWork(intake: Intake, punches: readonly Row[], longest: number) {
  const spans = joinSpans(readSpans(intake, PUNCH, punches, ["clockIn", "clockOut"]), longest);
  const families = new Map(
    punches.map((row) => [row.id, isRepeated(intake, row) ? row.id : (row.parentId ?? row.id)]),
  );
  for (const { row, id, end, within } of spans) {
    const parentId = families.get(within) ?? within;
    settle(intake, PUNCH, row, { clockOut: end, parentId, active: id === within ? 1 : 0 });
  }
  return spans
    .filter(({ id, within }) => id === within)
    .map(({ id, start, end }) => ({ start, end, family: families.get(id) ?? id }))
    .toSorted((one, other) => one.start - other.start);
}

/**
 * The place of the span that somebody was in at a time: the last one that went on then, or else the last that had begun.
 * Before all of them it is -1. Spans are in order, and somebody may have thousands.
 */
function findPlace(
  spans: readonly { readonly start: number; readonly end: number | null }[],
  time: number,
): number {
  let [from, to] = [-1, spans.length];
  while (to - from > 1) {
    const middle = Math.floor((from + to) / 2);
    if ((spans[middle]?.start ?? Infinity) <= time) from = middle;
    else to = middle;
  }
  for (let at = from; at >= 0; at -= 1) if ((spans[at]?.end ?? time) >= time) return at;
  return from;
}

/**
 * Gives each break its first end. Tablets that haven't heard of each other may each show a break for hours, so whoever
 * ends one is back from all that were entered before. One that ended as it began counts as running until another
 * begins: such an end comes from a slow clock.
 *
 * Whoever clocks in once more, at a tablet that knows nothing of their work, is back as well. Such an end has no `span`,
 * and gives way to one that somebody has entered by hand.
 */
function endOnce<Break extends Span & { readonly row: Row }>(
  breaks: readonly Break[],
  ends: readonly (End & { readonly span?: Span })[],
): readonly Break[] {
  const ended = new Map<Span, number>();
  for (const { span, time, entered } of ends.toSorted((one, other) => one.time - other.time)) {
    const latest = breaks.findLast(({ start }) => start < time);
    for (const one of breaks) {
      const isKnown = one.start < time && Number(one.row.createTime) < entered;
      const isMeant = one === span || (isKnown && (span || !one.row.manualEndNote));
      const isRunning = !ended.has(one) || (one === latest && ended.get(one) === one.start);
      if (isMeant && isRunning) ended.set(one, time);
    }
  }
  return breaks.map((span) => {
    const end = ended.get(span);
    return { ...span, ends: end === undefined ? [] : [end] };
  });
}

/** Breaks belong to the punch in which they began, whichever one the tablet knew, and end with it at the latest. */
function settleBreaks(
  intake: Intake,
  punches: readonly Row[],
  counted: ReturnType<typeof settleWork>,
  longest: number,
): void {
  const rows = readRows(
    intake,
    `SELECT * FROM ${BREAK.name} WHERE clockPunchId IN (SELECT value FROM json_each(?))
      AND typeof(startTime) <> 'text' ORDER BY id`,
    JSON.stringify(punches.flatMap(({ id, parentId }) => [id, parentId])),
  );
  const breaks = readSpans(intake, BREAK, rows, ["startTime", "endTime"]).toSorted(
    (one, other) => one.start - other.start,
  );
  const homeAt = (time: number) => String(findPlace(counted, time));
  const getReturns = ({ clockIn, createTime, manualInNote }: Row): readonly End[] => {
    const [start, entered] = [Number(clockIn), Number(createTime)];
    // Whoever enters by hand when this day began is back as well. Yesterday's says nothing of today.
    const times = manualInNote && homeAt(entered) === homeAt(start) ? [start, entered] : [start];
    return times.map((time) => ({ time, entered }));
  };
  const breaksAt = groupBy(breaks, ({ start }) => homeAt(start));
  const endsAt = groupBy(
    [
      ...breaks.flatMap((span) => span.given.map((end) => ({ span, ...end }))),
      ...punches.flatMap(getReturns),
    ],
    ({ time }) => homeAt(time),
  );
  for (const [place, own] of breaksAt) {
    const home = counted[Number(place)];
    const over = home?.end ?? Infinity;
    const ends = endsAt.get(place)?.filter(({ time }) => time <= over) ?? [];
    for (const { row, id, start, end, within } of joinSpans(endOnce(own, ends), longest)) {
      const endTime = home?.end == null ? end : Math.max(start, Math.min(end ?? over, over));
      const clockPunchId = home?.family ?? row.clockPunchId ?? null;
      settle(intake, BREAK, row, { endTime, clockPunchId, active: id === within ? 1 : 0 });
    }
  }
}

/**
 * Clocks out who was deleted at a tablet that didn't know they were at work: no screen shows them any more. It counts as
 * if a device had sent it. Tells whether there was such work.
 */
function endWorkOfDeleted(intake: Intake, personId: Row[string]): boolean {
  const open = intake.database.query(
    `SELECT * FROM ${PUNCH.name} WHERE personId = ? AND active = 1 AND clockIn IS NOT NULL AND clockOut IS NULL
      AND typeof(clockIn) <> 'text' AND personId IN (SELECT id FROM ${PERSON.name} WHERE active = 0)`,
    personId,
  );
  for (const row of open) {
    const clockOut = Math.max(intake.database.clock.now, Number(row.clockIn));
    intake.remember(PUNCH.name, String(row.id), { row: { ...row, clockOut }, startedFrom: 0 }, "server");
  }
  return open.length > 0;
}

/**
 * Joins the punches of people whom two tablets clocked in without hearing of each other, as nobody may be paid twice
 * for the same hours. What comes of people themselves, with each sign-in, matters only where they are deleted.
 */
export function settlePunches(intake: Intake, updates: readonly ReceivedRows[]): void {
  const idsFrom = (table: SyncedTable, column: string) =>
    updates.flatMap((update) => (update.table === table ? update.rows.map((row) => row[column]) : []));
  const ids = [...idsFrom(PUNCH, "id"), ...idsFrom(BREAK, "clockPunchId")];
  const personIds = idsFrom(PERSON, "id");
  if (ids.length + personIds.length === 0) return;
  const people = intake.database.query(
    `SELECT DISTINCT personId FROM ${PUNCH.name} WHERE id IN (SELECT value FROM json_each(?))
      OR personId IN (SELECT id FROM ${PERSON.name} WHERE active = 0 AND id IN (SELECT value FROM json_each(?)))
      ORDER BY personId`,
    JSON.stringify(ids),
    JSON.stringify(personIds),
  );
  const longest = readLongestSpan(intake.database);
  for (const { personId = null } of people) {
    const sql = `SELECT * FROM ${PUNCH.name} WHERE personId = ? AND clockIn IS NOT NULL
      AND typeof(clockIn) <> 'text' ORDER BY id`;
    const settlePerson = () => {
      const punches = readRows(intake, sql, personId);
      settleBreaks(intake, punches, settleWork(intake, punches, longest), longest);
    };
    settlePerson();
    if (endWorkOfDeleted(intake, personId)) settlePerson();
  }
}
