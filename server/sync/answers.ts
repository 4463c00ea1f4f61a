import { ANSWER_TOO_LATE } from "../../app/core/constants";
import { ItemAudit, ItemType } from "../../app/database/entities";
import { randomId } from "../connection/secrets";
import { CHANGE_TIME, type Row, type SyncedTable, syncedTables, type Value } from "../data/tables";
import { type Intake, type SentRow, UNTOLD } from "./intake";

const PROPERTY = "WorkOrderInstanceProperty";

/** Tables that hold answers, each with the table of the lists that they belong to. */
const LISTS: Readonly<Record<string, string | undefined>> = {
  ItemResult: "ListInstance",
  [PROPERTY]: "WorkOrderInstance",
  AssetInstanceProperty: "AssetInstance",
};

const VALUE = ["resultDouble", "resultText", "resultId", "resultString", "fileResultId", "isMarkedNA"];
/** Columns that hold what somebody has answered. */
const GIVEN = [...VALUE, "completionTime", "personId", "systemRecorded"];
/** Columns that belong together: an answer's value never gets the person or the time of another. */
const ANSWER = [...GIVEN, "saverId", "updateTime", "swept"];
const FLAGS = ["isMarkedNA", "systemRecorded", "swept"];
/** Items whose answers follow from other answers, so that nobody would miss one. */
const DERIVED: readonly (Value | undefined)[] = [ItemType.SubList, ItemType.Formula];

/** Tables with rows beside an answer, each with the table that keeps them in the item's history. */
const BESIDE: Readonly<Record<string, string | undefined>> = {
  ItemResultValue: "ItemAuditValue",
  ItemResultHasPeripheral: "ItemAuditHasPeripheral",
  ItemResultHasItemFlag: undefined,
};

// Kinds of notes that the server keeps for each device, beside the rows that it has sent.
const LATE_ANSWER = "LateAnswer";
const SUBMISSION = "Submission";

export const same = (a: Value | undefined, b: Value | undefined): boolean => (a ?? null) === (b ?? null);

/** For marks, 0 and null are the same: never set, or taken away again. */
const read = (row: Row | undefined, name: string): Value =>
  (FLAGS.includes(name) && row?.[name] === 0 ? null : row?.[name]) ?? null;
const differs = (names: readonly string[], row: Row, other: Row | undefined): boolean =>
  names.some((name) => name in row && read(row, name) !== read(other, name));
const hasValue = (answer: Row): boolean => VALUE.some((name) => read(answer, name) !== null);

const only = (row: Row, names: readonly string[]): Row =>
  Object.fromEntries(Object.entries(row).filter(([name]) => names.includes(name)));
const without = (row: Row, names: readonly string[]): Row =>
  Object.fromEntries(Object.entries(row).filter(([name]) => !names.includes(name)));

const tableNamed = (name: string): SyncedTable => {
  const table = syncedTables.get(name);
  if (!table) throw new Error(`${name} does not travel`);
  return table;
};

export const isAnswer = ({ name }: SyncedTable): boolean => name in LISTS;

/**
 * Notes which device has submitted a list. Of several the first one does, and only its answers belong to the
 * submission.
 */
export const noteSubmission = (intake: Intake, listId: string): void =>
  intake.remember(SUBMISSION, listId, { row: {}, startedFrom: 0 });

interface Versions {
  readonly table: SyncedTable;
  readonly itemId: string;
  /** The row as it stands on the server. */
  readonly current: Row;
  /** The row as the device had it before its change. */
  readonly before: Row | undefined;
}

/**
 * Whether an answer was part of the submission, though it arrived after its list. The submission marks its answers as
 * swept: that counts whatever somebody did to the device's clock meanwhile, and is never taken back. For other answers
 * their time decides.
 */
const isSubmittedWith = (list: Row, row: Row, before: Row | undefined): boolean =>
  differs(["swept"], row, before)
    ? Boolean(row.swept)
    : Number(row.updateTime ?? 0) <= Number(list.completionTime);

/**
 * Whether a closed work order lacks this answer, which somebody gave before it was closed. Nobody has answered the item
 * otherwise: only closing marks what is open as not applicable.
 */
const isAwaited = (order: Row, { table, current }: Versions, row: Row): boolean =>
  table.name === PROPERTY &&
  (current.completionTime == null || read(current, "isMarkedNA") !== null) &&
  row.completionTime != null &&
  read(row, "isMarkedNA") === null &&
  Number(row.updateTime) <= Number(order.completionTime);

/** Whether the answer was submitted, and whether what the device sends now is part of that or comes too late for it. */
function findSubmission(intake: Intake, versions: Versions, row: Row): "none" | "part" | "late" {
  const { table, current, before } = versions;
  const listId = String(current.listInstanceId);
  const [list] = intake.database.query(
    `SELECT completionTime FROM ${LISTS[table.name]} WHERE id = ?`,
    listId,
  );
  if (list?.completionTime != null) {
    if (isAwaited(list, versions, row)) return "none";
    return intake.recall(SUBMISSION, listId) && isSubmittedWith(list, row, before) ? "part" : "late";
  }
  if (current.swept && !before?.swept) return "late";
  return row.swept ? "part" : "none";
}

/**
 * Whether a device only marked an open property as not applicable, as it does when it closes a work order, while
 * another device has answered it. That answer stays.
 */
const isLeftOpen = ({ table, current, before }: Versions, row: Row): boolean =>
  table.name === PROPERTY &&
  read(row, "isMarkedNA") !== null &&
  read(current, "isMarkedNA") === null &&
  current.completionTime != null &&
  before?.completionTime == null;

/**
 * Merges the columns of an answer, which a device changes as a whole or not at all. An answer that was given without
 * knowing that its list was submitted goes into the item's history and changes nothing: then the result is undefined.
 */
export function mergeAnswer(
  intake: Intake,
  versions: Versions,
  { row, startedFrom }: SentRow,
  changes: Row,
): Row | undefined {
  const { current, before, itemId } = versions;
  if (isLeftOpen(versions, row)) return without(changes, ANSWER);
  const isGiven = differs(GIVEN, row, before);
  const submission = findSubmission(intake, versions, row);
  if (submission === "late") {
    if (isGiven) setAside(intake, versions, row);
    return isGiven ? undefined : without(changes, [...ANSWER, "isDisplayed"]);
  }
  if (!isGiven && !differs(["swept"], row, before)) return changes;
  if (Number(current[CHANGE_TIME]) > startedFrom && differs(GIVEN, current, before))
    replaceAnother(intake, versions, { row, startedFrom }, submission === "part");
  if (current.swept) intake.forget(LATE_ANSWER, itemId);
  const answer = Object.entries(only(row, ANSWER)).filter(([name, value]) => !same(value, current[name]));
  return { ...changes, ...Object.fromEntries(answer) };
}

/**
 * Rows beside an answer share its fate. If the answer came too late, they go into the history, the device gets its
 * change back, and the result is true.
 */
export function setAsideWithAnswer(
  intake: Intake,
  table: SyncedTable,
  row: Row,
  current: Row | undefined,
): boolean {
  const late = table.name in BESIDE && intake.recall(LATE_ANSWER, String(row.itemResultId));
  if (!late) return false;
  if (late.row.auditId && row.active !== 0) copyToHistory(intake, table, row, late.row.auditId);
  if (current) intake.update(table, current, {});
  else intake.insert(table, { ...row, active: 0 });
  return true;
}

function setAside(intake: Intake, { table, itemId, current }: Versions, row: Row): void {
  const known = intake.recall(LATE_ANSWER, itemId)?.row;
  const isKnown = known !== undefined && !differs(GIVEN, row, known);
  const isMissed = isMissing(intake, row, current);
  const auditId = isKnown ? known.auditId : isMissed ? addToHistory(intake, row) : null;
  intake.remember(LATE_ANSWER, itemId, {
    row: { ...only(row, GIVEN), auditId: auditId ?? null },
    startedFrom: 0,
  });
  if (isMissed) noteUntold(intake, { table, itemId, answer: row });
}

/** Sets aside another device's answer, which this one did not know of, with all rows beside it. */
function replaceAnother(
  intake: Intake,
  { table, itemId, current }: Versions,
  { row, startedFrom }: SentRow,
  isSubmission: boolean,
): void {
  const auditId = isSubmission && isMissing(intake, current, row) ? addToHistory(intake, current) : undefined;
  for (const name of Object.keys(BESIDE)) {
    const beside = tableNamed(name);
    const rows = intake.database.query(
      `SELECT * FROM ${name} WHERE itemResultId = ? AND active = 1 AND ${CHANGE_TIME} > ?`,
      itemId,
      startedFrom,
    );
    for (const other of rows) {
      if (intake.recall(name, beside.entity.getDirtyItemId(other))) continue;
      if (auditId !== undefined) copyToHistory(intake, beside, other, auditId);
      intake.update(beside, other, { active: 0 });
    }
  }
  if (auditId === undefined) return;
  const senders = intake.database.query(
    "SELECT deviceId, row FROM ReceivedRow WHERE itemId = ? AND tableName = ? ORDER BY startedFrom",
    itemId,
    table.name,
  );
  const sender = senders.find((sent) => !differs(GIVEN, JSON.parse(String(sent.row)) as Row, current));
  if (sender) noteUntold(intake, { table, itemId, answer: current }, String(sender.deviceId));
}

/** Whether somebody would miss an answer that gives way to the standing one. */
function isMissing(intake: Intake, answer: Row, standing: Row): boolean {
  if (answer.completionTime == null && !hasValue(answer)) return false;
  // Several choices stand in rows of their own. Then the answer itself has no value to compare, and may differ.
  if (hasValue(answer) && !differs(VALUE, answer, standing)) return false;
  const [template] = intake.database.query(
    "SELECT type FROM ItemTemplate WHERE id = ?",
    String(answer.itemTemplateId),
  );
  return !DERIVED.includes(template?.type);
}

/** The entry names no auditing person and has no comment, since nobody has changed the answer. */
function addToHistory(intake: Intake, answer: Row): string {
  const id = randomId();
  const times = { createTime: intake.time, updateTime: intake.time };
  intake.insert(tableNamed(ItemAudit.tableName), { ...answer, ...times, id, active: 1 });
  return id;
}

function copyToHistory(intake: Intake, { name }: SyncedTable, row: Row, itemAuditId: Value): void {
  const history = BESIDE[name];
  if (history === undefined) return;
  const copy = { ...row, itemAuditId };
  const table = tableNamed(history);
  if (!intake.database.find(table, copy)) intake.insert(table, copy);
}

interface Untold {
  readonly table: SyncedTable;
  readonly itemId: string;
  readonly answer: Row;
}

const noteUntold = (intake: Intake, { table, itemId, answer }: Untold, deviceId?: string): void => {
  const row = { table: table.name, itemId, reason: ANSWER_TOO_LATE, personId: answer.personId ?? null };
  intake.remember(UNTOLD, itemId, { row, startedFrom: 0 }, deviceId);
};
