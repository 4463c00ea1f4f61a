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

/** In unix seconds. By hand, people enter later when it was. */
export interface End {
  readonly time: number;
  readonly entered: number;
}

/** What people have said of a punch or break. */
interface Said {
  readonly start: number;
  /** Devices that haven't heard of each other may each give an end. */
  readonly given: readonly End[];
  /** When the start was entered or, if the office has corrected the hours since, when that was. */
  readonly entered: number;
}

/** A punch or break as it was settled last. */
interface Settled extends Said {
  readonly id: string;
  /** Worked out from all that was said of the person, as it stands in the row. */
  readonly end: Row[string];
  /** Id of the one that counts: its own, or that of the one that it repeats. */
  readonly within: string;
}

interface PunchSpan extends Said {
  readonly id: string;
  readonly row: Row;
  readonly ends: readonly number[];
  readonly settled: Settled | undefined;
}

const SETTLED = "SettledPunch";
/** Marks a punch or break that repeats an earlier one: it keeps its times, but doesn't count. */
const REPEATED = "RepeatedPunch";

export const isRepeated = ({ database }: Intake, { id, active }: Row): boolean =>
  active !== 1 && readRecord(database, REPEATED, String(id)) !== undefined;

/**
 * A row that is no longer as it was settled has news. What a device says joins what others have said before, and what the
 * office has corrected stands in place of that.
 */
function hear(intake: Intake, { table, ...columns }: Kind, row: Row, settled?: Settled): Said {
  const [start, end] = [Number(row[columns.start]), row[columns.end] ?? null];
  // With a wrong clock a device may send an end before the start.
  const endEntered = (entered: number): readonly End[] =>
    end === null ? [] : [{ time: Math.max(start, Number(end)), entered }];
  if (!settled) return { start, given: endEntered(Number(row.updateTime)), entered: Number(row.createTime) };
  if (settled.start === start && settled.end === end) return settled;

  const changed = Number(row[CHANGE_TIME]);
  const isSent = changed === intake.time && intake.recall(table.name, settled.id)?.row[columns.end] === end;
  return isSent
    ? { start, given: [...settled.given, ...endEntered(Number(row.updateTime))], entered: settled.entered }
    : { start, given: endEntered(changed), entered: changed };
}

/**
 * Hours that the office corrects or deletes include those that repeated them. Only while somebody is still there, a tablet
 * may yet say with a repeated punch that they went.
 */
function dropRepeated({ database }: Intake, spans: readonly PunchSpan[]): readonly PunchSpan[] {
  const isKept = ({ settled, entered, ends }: PunchSpan) =>
    !settled || settled.entered === entered || ends.length === 0;
  const kept = new Set(spans.filter(isKept).map(({ id }) => id));
  return spans.filter(({ id, row, settled }) => {
    const isDropped = row.active !== 1 && settled !== undefined && !kept.has(settled.within);
    if (isDropped) removeRecord(database, REPEATED, id);
    return !isDropped;
  });
}

export function readSpans(intake: Intake, kind: Kind, rows: readonly Row[]): readonly PunchSpan[] {
  const ids = JSON.stringify(rows.map(({ id }) => id));
  const records = readRecordsOf<Settled>(intake.database, SETTLED, ids);
  const byId = new Map(records.map((record) => [record.id, record]));
  const spans = rows.map((row) => {
    const id = String(row.id);
    const settled = byId.get(id);
    const { start, given, entered } = hear(intake, kind, row, settled);
    return { id, row, settled, start, given, entered, ends: given.map(({ time }) => time) };
  });
  return dropRepeated(intake, spans);
}

/** Stores how a punch or break has come out, with the `values` of its row. */
export function settle(
  intake: Intake,
  { table, ...columns }: Kind,
  span: Omit<PunchSpan, "ends"> & Pick<Settled, "within">,
  values: Row,
): void {
  const { id, row, start, given, entered, within } = span;
  const settled: Settled = { id, start, given, entered, within, end: values[columns.end] ?? null };
  if (!isDeepStrictEqual(settled, span.settled)) writeRecord(intake.database, SETTLED, settled);

  const changes = { ...values, active: id === within ? 1 : 0 };
  if (Object.entries(changes).every(([name, value]) => row[name] === value)) return;
  if (changes.active === 0) writeRecord(intake.database, REPEATED, { id });
  else if (row.active !== 1) removeRecord(intake.database, REPEATED, id);
  intake.update(table, row, changes);
}
