import type { ItemResultRecord } from "../../../items/components/records/itemResultRecord";
import type { AuditEntry } from "./ItemAuditDisplay";

interface Audit extends Omit<Partial<ItemResultRecord>, "itemTemplate"> {
  readonly id: string;
  readonly createTimestamp?: number | null;
  readonly auditPerson?: NonNullable<AuditEntry["change"]>["person"];
  readonly auditComment?: string | null;
}

/** What surrounded an earlier answer is not on record. */
const UNKNOWN = {
  auditCount: 0,
  notes: [],
  itemResultHasItemFlags: [],
  peripheral: null,
  subList: null,
  systemRecorded: false,
};

/** Those on record of an item, as its row shows them. `submitted` is when its list was. */
export const getEarlierAnswers = (
  answer: ItemResultRecord,
  audits: readonly Audit[] | null | undefined,
  submitted: number | null | undefined,
): readonly AuditEntry[] =>
  (audits ?? []).map(({ auditPerson, auditComment, createTimestamp, ...audit }) => ({
    answer: { ...answer, ...audit, ...UNKNOWN },
    change: { person: auditPerson, timestamp: createTimestamp, comment: auditComment },
    // People leave their names, and can change nothing in a submitted list.
    isLate: !auditPerson && submitted != null && (createTimestamp ?? 0) >= submitted,
  }));
