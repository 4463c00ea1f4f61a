import { CHANGE_TIME, type Row, type SyncedTable } from "../data/tables";
import { isAnswer, mergeAnswer, noteSubmission, same, setAsideWithAnswer } from "./answers";
import type { Intake } from "./intake";

/** The first device to finish a list does so for good, whatever others do that have not heard of it. */
const FINISHED = ["completionTime", "submitTime", "submitPersonId"];
const FINISHED_TABLES = new Set(["ListInstance", "WorkOrderInstance", "AssetInstance"]);

/**
 * Takes in one row, sent with the time that names the version that the device started from. Only what the device
 * changed since then counts; in a column that both sides changed, the later arrival stands.
 */
export function mergeRow(intake: Intake, table: SyncedTable, sent: Row): void {
  const { [CHANGE_TIME]: version, ...row } = sent;
  const startedFrom = Number(version ?? 0);
  const { database } = intake;
  const current = database.find(table, row);
  if (setAsideWithAnswer(intake, table, row, current)) return;

  const itemId = table.entity.getDirtyItemId(row);
  const isFinished = FINISHED_TABLES.has(table.name) && current?.completionTime != null;
  if (FINISHED_TABLES.has(table.name) && !isFinished && row.completionTime != null)
    noteSubmission(intake, itemId);
  // What the device sent before from the same version. Until it gets the row anew, its next change starts from there;
  // and a batch that comes twice, because its answer was lost, changes nothing the second time.
  const last = intake.recall(table.name, itemId);
  if (!current) {
    intake.insert(table, row);
    intake.remember(table.name, itemId, { row, startedFrom });
    return;
  }

  const before =
    last?.startedFrom === startedFrom ? last.row : database.versionAt(table, current, startedFrom);
  const changed = Object.fromEntries(
    Object.entries(row).filter(([name, value]) => {
      if (same(value, current[name]) || (before && same(value, before[name]))) return false;
      return !(isFinished && FINISHED.includes(name));
    }),
  );
  const changes = isAnswer(table)
    ? mergeAnswer(intake, { table, itemId, current, before }, { row, startedFrom }, changed)
    : changed;
  if (changes) intake.remember(table.name, itemId, { row, startedFrom });

  // A device that holds back newer server rows while its own wait must get the merged row afterwards.
  const merged = { ...current, ...changes };
  const differs = Object.entries(row).some(([name, value]) => !same(value, merged[name]));
  if (differs || Object.keys(changes ?? {}).length > 0) intake.update(table, current, changes ?? {});
}
