import type { ItemResultRecord } from "../../../items/components/records/itemResultRecord";
import { checkIsRunning } from "../../../items/saving/saveAllAnswers";
import type { AuditEntry } from "./ItemAuditDisplay";

interface Audit extends Omit<Partial<ItemResultRecord>, "itemTemplate"> {
  readonly id: string;
  readonly createTimestamp?: number | null;
  readonly auditPerson?: NonNullable<AuditEntry["change"]>["person"];
  readonly auditComment?: string | null;
}

/** Notes, flags and the like are not stored with earlier answers. */
const UNKNOWN = {
  auditCount: 0,
  notes: [],
  itemResultHasItemFlags: [],
  subList: undefined,
  systemRecorded: false,
};

/** A stopwatch that was cleared while it ran has stood still since then. */
const stopAt = (time: number, answer: ItemResultRecord): ItemResultRecord =>
  checkIsRunning(answer)
    ? { ...answer, resultDouble: (time - (answer.resultDouble ?? 0)) * 1000, completionTimestamp: time }
    : answer;

/** Makes rows of the stored earlier answers to an item. `submitted` is the time at which the list was submitted. */
export const getEarlierAnswers = (
  answer: ItemResultRecord,
  audits: readonly Audit[] | null | undefined,
  submitted: number | null | undefined,
): readonly AuditEntry[] =>
  (audits ?? []).map(({ auditPerson, auditComment, createTimestamp, ...audit }) => ({
    answer: stopAt(createTimestamp ?? 0, {
      ...answer,
      ...audit,
      ...UNKNOWN,
      peripheral: audit.peripheral ?? null,
    }),
    change: { person: auditPerson, timestamp: createTimestamp, comment: auditComment },
    // A change by a person has their name, and nobody can change a submitted list. So an answer without a name came
    // late.
    isLate: !auditPerson && submitted != null && (createTimestamp ?? 0) >= submitted,
  }));
