import { isDeepStrictEqual } from "node:util";
import { readRecord, readRecordsOf, removeRecord, writeRecord } from "../data/records";
import { CHANGE_TIME, type Row, type SyncedTable } from "../data/tables";
import type { Intake } from "./intake";

/** Punches or breaks, with the columns of their start and end. */
interface Kind {
  readonly table: SyncedTable;
  readonly start: string;
  readonly end: string;
}

/** In unix seconds. */
export interface End {
  readonly time: number;
  /** By hand, people enter later when it was. 0 if no device has said it. */
  readonly entered: number;
}

/** What was said of a punch or break, beside its start. */
interface Said {
  /** Devices that haven't heard of each other may each give an end. */
  readonly given: readonly End[];
  /** When the start was entered or, if the office has corrected the punch or break since, when that was. */
  readonly entered: number;
}

/** A punch or break as it was settled last. */
interface Settled extends Said {
  readonly id: string;
  /** As they stand in the row. The end is worked out from all that was said of the person. */
  readonly start: Row[string];
  readonly end: Row[string];
  /** Id of the one that counts: its own, or that of the one that it repeats. */
  readonly within: string;
}

interface PunchSpan extends Said {
  readonly id: string;
  readonly row: Row;
  readonly start: number;
  readonly ends: readonly number[];
  readonly settled: Settled | undefined;
}

/** A punch or break that a device may just have changed. */
interface Known extends Pick<PunchSpan, "id" | "row" | "settled"> {
  /** The row as the server had it, with what the office has changed since it was settled. */
  readonly before: Row;
  readonly isDeleted: boolean;
  readonly isCorrected: boolean;
}

const SETTLED = "SettledPunch";
/** Marks a punch or break that repeats an earlier one: it keeps its times, but doesn't count. */
const REPEATED = "RepeatedPunch";

function know(intake: Intake, { table, start, end }: Kind, row: Row, settled?: Settled): Known {
  const id = String(row.id);
  const before = intake.before(table, row) ?? { ...row, [end]: null };
  const isDeleted = row.active !== 1 && !readRecord(intake.database, REPEATED, id);
  const isSame = !isDeleted && settled?.start === before[start] && settled?.end === before[end];
  return { id, row, settled, before, isDeleted, isCorrected: settled !== undefined && !isSame };
}

/** With a wrong clock a device may send an end before the start. Punches don't say when their end was entered. */
const readEnds = (start: unknown, end: unknown, entered: unknown): readonly End[] =>
  end === null ? [] : [{ time: Math.max(Number(start), Number(end)), entered: Number(entered ?? end) }];

/** Puts how a punch or break stands in place of all that was said of it. One that repeats another ends with it. */
function confirm({ start, end }: Kind, { before, settled, isCorrected }: Known, counted: Known): Said {
  const { createTime, updateTime } = before;
  // Servers that fill in an end, as the demo does, leave the time of the last change.
  const said = settled ? (settled.given.at(-1)?.entered ?? 0) : updateTime === createTime ? 0 : updateTime;
  const entered = isCorrected ? before[CHANGE_TIME] : (settled?.entered ?? createTime);
  return { given: readEnds(before[start], counted.before[end], said), entered: Number(entered) };
}

/** Joins the end that a device has sent. One that no device had said gives way to it, unless that was earlier. */
function hear({ start, end }: Kind, { row, before }: Known, { given, entered }: Said): Said {
  if (row[end] === before[end]) return { given, entered };
  const sent = readEnds(row[start], row[end], row.updateTime);
  const isKept = (one: End) => one.entered > 0 || sent.every(({ time }) => one.time <= time);
  return { given: [...given.filter(isKept), ...sent], entered };
}

/**
 * Reads a person's punches or breaks with what was said of them. Whoever corrects or deletes one at the office has seen
 * all of them, and confirms them as they stand: nothing that was said before counts any more, only what devices send from
 * then on. With the punches, their breaks are confirmed too.
 */
export function readSpans(intake: Intake, kind: Kind, rows: readonly Row[], arePunchesConfirmed = false) {
  const ids = JSON.stringify(rows.map(({ id }) => id));
  const records = readRecordsOf<Settled>(intake.database, SETTLED, ids);
  const settledById = new Map(records.map((record) => [record.id, record]));
  const all = rows.map((row) => know(intake, kind, row, settledById.get(String(row.id))));
  const byId = new Map(all.map((known) => [known.id, known]));
  const isConfirmed = arePunchesConfirmed || all.some(({ isCorrected }) => isCorrected);
  const spans = all.flatMap((known): readonly PunchSpan[] => {
    const { id, row, settled } = known;
    const counted = row.active === 1 || !settled ? known : byId.get(settled.within);
    const end = counted?.before[kind.end] ?? null;
    // Hours that the office ends or deletes include those that repeated them.
    const isOver = counted !== known && end !== null && end !== counted?.settled?.end;
    if (!counted || counted.isDeleted || known.isDeleted || isOver) {
      if (settled) for (const type of [SETTLED, REPEATED] as const) removeRecord(intake.database, type, id);
      return [];
    }
    const said = hear(kind, known, settled && !isConfirmed ? settled : confirm(kind, known, counted));
    // One that repeats another begins after it, also when the office has moved the start of that.
    const earliest = counted === known ? 0 : Number(counted.before[kind.start]) + 1;
    const start = Math.max(Number(row[kind.start]), earliest);
    return [{ id, row, settled, start, ...said, ends: said.given.map(({ time }) => time) }];
  });
  return { spans, isConfirmed };
}

/** Stores how a punch or break has come out, with the `values` of its row. */
export function settle(
  intake: Intake,
  { table, start, end }: Kind,
  span: Omit<PunchSpan, "ends"> & Pick<Settled, "within">,
  values: Row,
): void {
  const { id, row, given, entered, within } = span;
  const times = { start: row[start] ?? null, end: values[end] ?? null };
  const settled: Settled = { id, ...times, given, entered, within };
  if (!isDeepStrictEqual(settled, span.settled)) writeRecord(intake.database, SETTLED, settled);

  const changes = { ...values, active: id === within ? 1 : 0 };
  if (Object.entries(changes).every(([name, value]) => row[name] === value)) return;
  if (changes.active === 0) writeRecord(intake.database, REPEATED, { id });
  else if (row.active !== 1) removeRecord(intake.database, REPEATED, id);
  intake.update(table, row, changes);
}
