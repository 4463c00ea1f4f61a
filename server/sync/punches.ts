import { groupBy } from "../../app/core/records/groupBy";
import { ClockPunch, CompanyGlobalSettings, Person, ShiftActivity } from "../../app/database/entities";
import type { LocationDatabase } from "../data/locationDatabase";
import { type Row, type SyncedTable, tableOf } from "../data/tables";
import type { Intake, ReceivedRows } from "./intake";
import { type End, readSpans, settle } from "./settledPunches";
import { joinSpans, type Span } from "./spans";

const PUNCH = tableOf(ClockPunch);
const BREAK = tableOf(ShiftActivity);
const PERSON = tableOf(Person);

const PUNCHES = { table: PUNCH, start: "clockIn", end: "clockOut" };
const BREAKS = { table: BREAK, start: "startTime", end: "endTime" };

/** Seconds. Nobody works for longer, whatever the company allows. */
const LONGEST = 16 * 3600;

/** Seconds after which somebody who is still clocked in has forgotten to clock out. */
export function readLongestSpan(database: LocationDatabase): number {
  const [settings] = database.query(`SELECT maxShiftSeconds FROM ${tableOf(CompanyGlobalSettings).name}`);
  return Math.min(Number(settings?.maxShiftSeconds) || LONGEST, LONGEST);
}

/**
 * Makes each repeated punch a version of the punch that counts. Gives those that count, in their order, and the rows of all
 * that breaks may still belong to.
 *
 * Whoever was deleted at a tablet that didn't know they were at work is clocked out: no screen shows them any more.
 */
function settleWork(intake: Intake, rows: readonly Row[], longest: number, isDeleted: boolean) {
  const { now } = intake.database.clock;
  const read = readSpans(intake, PUNCHES, rows);
  const spans = joinSpans(read.spans, longest).map((span) => {
    if (!isDeleted || span.end !== null || span.id !== span.within) return span;
    const end = Math.max(now, span.start);
    return { ...span, end, given: [{ time: end, entered: now }] };
  });
  const families = new Map(
    read.spans.map(({ row: { id, parentId, active } }) => [id, active === 1 ? (parentId ?? id) : id]),
  );
  for (const span of spans) {
    const parentId = families.get(span.within) ?? span.within;
    settle(intake, PUNCHES, span, { clockOut: span.end, parentId });
  }
  const counted = spans
    .filter(({ id, within }) => id === within)
    .map(({ id, start, end }) => ({ start, end, family: families.get(id) ?? id }))
    .toSorted((one, other) => one.start - other.start);
  const homes = new Set<unknown>(counted.map(({ family }) => family));
  const punches = rows.filter(({ id, parentId }) => families.has(id) || homes.has(parentId));
  return { punches, counted, isConfirmed: read.isConfirmed };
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
function endOnce<Break extends Span & { readonly row: Row; readonly entered: number }>(
  breaks: readonly Break[],
  ends: readonly (End & { readonly span?: Span })[],
): readonly Break[] {
  const ended = new Map<Span, number>();
  for (const { span, time, entered } of ends.toSorted((one, other) => one.time - other.time)) {
    const latest = breaks.findLast(({ start }) => start < time);
    for (const one of breaks) {
      const isKnown = one.start < time && one.entered < entered;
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
  { punches, counted, isConfirmed }: ReturnType<typeof settleWork>,
  longest: number,
): void {
  const rows = intake.database.query(
    `SELECT * FROM ${BREAK.name} WHERE clockPunchId IN (SELECT value FROM json_each(?))
      AND typeof(startTime) <> 'text' ORDER BY id`,
    JSON.stringify(punches.flatMap(({ id, parentId }) => [id, parentId])),
  );
  const { spans } = readSpans(intake, BREAKS, rows, isConfirmed);
  const breaks = spans.toSorted((one, other) => one.start - other.start);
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
    for (const span of joinSpans(endOnce(own, ends), longest)) {
      const { row, start, end } = span;
      const endTime = home?.end == null ? end : Math.max(start, Math.min(end ?? over, over));
      const clockPunchId = home?.family ?? row.clockPunchId ?? null;
      settle(intake, BREAKS, span, { endTime, clockPunchId });
    }
  }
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
    `SELECT DISTINCT personId, personId IN (SELECT id FROM ${PERSON.name} WHERE active = 0) AS isDeleted
      FROM ${PUNCH.name} WHERE id IN (SELECT value FROM json_each(?))
      OR personId IN (SELECT id FROM ${PERSON.name} WHERE active = 0 AND id IN (SELECT value FROM json_each(?)))
      ORDER BY personId`,
    JSON.stringify(ids),
    JSON.stringify(personIds),
  );
  const longest = readLongestSpan(intake.database);
  const sql = `SELECT * FROM ${PUNCH.name} WHERE personId = ? AND clockIn IS NOT NULL
    AND typeof(clockIn) <> 'text' ORDER BY id`;
  for (const { personId = null, isDeleted } of people) {
    const punches = intake.database.query(sql, personId);
    settleBreaks(intake, settleWork(intake, punches, longest, isDeleted === 1), longest);
  }
}
