/*
 * Stores and reads JSON objects in the location's ServerRecord table, where type and id together
 * are the key. Writers turn a whole object into text and readers parse it back, without checking
 * its shape against T. No function here opens a transaction, so writes that belong together need
 * the caller's `transaction`.
 */
import type { LocationDatabase } from "./locationDatabase";

/**
 * These names are stored in the rows, so renaming one leaves its existing records unfound.
 */
type RecordType =
  | "AlertBlackout"
  | "AlertDetails"
  | "AlertLight"
  | "AlertPause"
  | "AvailabilityException"
  | "AvailabilityGroup"
  | "GatewayDetails"
  | "InstanceManualEmail"
  | "ListSchedule"
  | "RepeatedPunch"
  | "ReplacedAnswers"
  | "RequestAuthor"
  | "ReviewHistory"
  | "ReviewQuestion"
  | "RevisedProcess"
  | "ScenarioDetails"
  | "ScenarioNotification"
  | "ScheduleDay"
  | "SchedulingSettings"
  | "SensorAdmins"
  | "SensorClock"
  | "SensorDetails"
  | "SensorHistoryEntry"
  | "SensorIncident"
  | "SensorTemplateGroup"
  | "SettledPunch"
  | "ShiftDetails"
  | "ShiftRelease"
  | "ShiftTrade"
  | "Wage";

/** Sorted by the time when they were first written. */
export const readRecords = <T>(database: LocationDatabase, type: RecordType): readonly T[] =>
  database
    .query("SELECT body FROM ServerRecord WHERE type = ? ORDER BY rowid", type)
    .map(({ body }) => JSON.parse(String(body)) as T);

/** `ids` are a JSON text. */
export const readRecordsOf = <T>(database: LocationDatabase, type: RecordType, ids: string): readonly T[] =>
  database
    .query(
      "SELECT body FROM ServerRecord WHERE type = ? AND id IN (SELECT value FROM json_each(?))",
      type,
      ids,
    )
    .map(({ body }) => JSON.parse(String(body)) as T);

export const writeRecord = <T extends { readonly id: string }>(
  database: LocationDatabase,
  type: RecordType,
  record: T,
): void => {
  // A conflict updates the row in place, so it keeps its rowid and its position in `readRecords`.
  // After writing a, b and a again, the order is still a, b; removing a and writing it anew gives
  // b, a.
  database
    .prepare("INSERT INTO ServerRecord VALUES (?, ?, ?) ON CONFLICT DO UPDATE SET body = excluded.body")
    .run(type, record.id, JSON.stringify(record));
};

export const readRecord = <T>(database: LocationDatabase, type: RecordType, id: string): T | undefined => {
  const [found] = database.query("SELECT body FROM ServerRecord WHERE type = ? AND id = ?", type, id);
  return found && (JSON.parse(String(found.body)) as T);
};

/**
 * An id that has no record changes nothing and raises no error.
 */
export const removeRecord = (database: LocationDatabase, type: RecordType, id: string): void => {
  database.prepare("DELETE FROM ServerRecord WHERE type = ? AND id = ?").run(type, id);
};
