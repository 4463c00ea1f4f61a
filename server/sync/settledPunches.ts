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

/** What devices and the office have said of a punch or break, beside its start. */
interface Said {
  /** Devices that haven't heard of each other may each give an end. */
  readonly given: readonly End[];
  /** No device has given an end. One that the office has filled in gives way to an earlier one from a device. */
  readonly isUnsaid: boolean;
  /** When the start was entered or, if the office has corrected the hours since, when that was. */
  readonly entered: number;
}

/** A punch or break as it was settled last. */
interface Settled extends Said {
  readonly id: string;
  readonly start: number;
  /** Worked out from all that was said of the person, as it stands in the row. */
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

const SETTLED = "SettledPunch";
/** Marks a punch or break that repeats an earlier one: it keeps its times, but doesn't count. */
const REPEATED = "RepeatedPunch";

export const isRepeated = ({ database }: Intake, { id, active }: Row): boolean =>
  active !== 1 && readRecord(database, REPEATED, String(id)) !== undefined;

/** With a wrong clock a device may send an end before the start. */
const readEnds = ({ start, end }: Kind, row: Row, entered: Row[string] = null): readonly End[] =>
  row[end] === null
    ? []
    : [{ time: Math.max(Number(row[start]), Number(row[end])), entered: Number(entered) }];

/**
 * What was known of a row as it stood before a device sent its own. If it was no longer as it had been settled, the office
 * has corrected it, which stands in place of everything said until then.
 */
function hearOffice(kind: Kind, row: Row, settled?: Settled): Said {
  if (!settled) {
    const entered = Number(row.createTime);
    // Whoever gives an end also sets the time of the last change.
    return { given: readEnds(kind, row, row.updateTime), isUnsaid: row.updateTime === entered, entered };
  }
  if (settled.start === row[kind.start] && settled.end === row[kind.end]) return settled;
  const entered = Number(row[CHANGE_TIME]);
  return { given: readEnds(kind, row, entered), isUnsaid: settled.end === null, entered };
}

/** Joins the end that a device has sent to what was said before. */
function hearDevice(intake: Intake, kind: Kind, row: Row, settled?: Settled): Said {
  const before = intake.before(kind.table, row) ?? { ...row, [kind.end]: null };
  const said = hearOffice(kind, before, settled);
  if (row[kind.end] === before[kind.end]) return said;
  const sent = readEnds(kind, row, row.updateTime);
  const isKept = ({ time }: End) => !said.isUnsaid || sent.every((end) => time <= end.time);
  return { ...said, given: [...said.given.filter(isKept), ...sent], isUnsaid: false };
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
    const { given, isUnsaid, entered } = hearDevice(intake, kind, row, settled);
    const ends = given.map(({ time }) => time);
    return { id, row, settled, start: Number(row[kind.start]), given, isUnsaid, entered, ends };
  });
  return dropRepeated(intake, spans);
}

/** Stores how a punch or break has come out, with the `values` of its row. */
export function settle(
  intake: Intake,
  { table, end }: Kind,
  span: Omit<PunchSpan, "ends"> & Pick<Settled, "within">,
  values: Row,
): void {
  const { id, row, start, given, isUnsaid, entered, within } = span;
  const settled: Settled = { id, start, given, isUnsaid, entered, within, end: values[end] ?? null };
  if (!isDeepStrictEqual(settled, span.settled)) writeRecord(intake.database, SETTLED, settled);

  const changes = { ...values, active: id === within ? 1 : 0 };
  if (Object.entries(changes).every(([name, value]) => row[name] === value)) return;
  if (changes.active === 0) writeRecord(intake.database, REPEATED, { id });
  else if (row.active !== 1) removeRecord(intake.database, REPEATED, id);
  intake.update(table, row, changes);
}
