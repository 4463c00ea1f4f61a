import { readRecord, readRecordsOf, writeRecord } from "../data/records";
import { type Row, tableOf } from "../data/tables";
import type { RowBeside } from "./besideAnswers";
import type { AnswerVersions, Intake } from "./intake";

// When two people answer an item without having heard of each other, one of the answers stands. The server notes the other
// one, to have it in the item's history as soon as the item doesn't say the same: see `keepReplacedAnswers.ts`.

const NOTES = "ReplacedAnswers";

/** A row beside an answer, as it can be stored. */
interface StoredBeside {
  readonly tableName: string;
  readonly row: Row;
}

/** An answer that has given way to another one, or came too late. */
export interface ReplacedAnswer {
  readonly answer: Row;
  /** Its choices or photos, and what has measured it. */
  readonly beside: readonly StoredBeside[];
  /** The device that has sent it, as long as more rows beside the answer may come from there. */
  readonly deviceId?: string | undefined;
  /** Its list was submitted without it. */
  readonly isLate: boolean;
  /** Whether its person still has to hear that it doesn't count. */
  readonly isUntold: boolean;
  /** Its entry in the history, and the answer that stood when it got there. */
  readonly entry?: { readonly id: string; readonly standing: Row } | undefined;
}

/** All that the server has noted about one item. */
export interface ItemNotes {
  /** The id of the item. */
  readonly id: string;
  readonly tableName: string;
  readonly answers: readonly ReplacedAnswer[];
}

export const toStored = ({ table, row }: RowBeside): StoredBeside => ({ tableName: table.name, row });
export const fromStored = ({ tableName, row }: StoredBeside): RowBeside => ({
  table: tableOf({ tableName }),
  row,
});

export const readNotes = ({ database }: Intake, itemId: string): ItemNotes | undefined =>
  readRecord<ItemNotes>(database, NOTES, itemId);

/** `itemIds` are a JSON text. */
export const readNotesOf = ({ database }: Intake, itemIds: string): readonly ItemNotes[] =>
  readRecordsOf<ItemNotes>(database, NOTES, itemIds);

export const writeNotes = ({ database }: Intake, notes: ItemNotes): void =>
  writeRecord(database, NOTES, notes);

export function addNote(
  intake: Intake,
  { table, itemId }: Pick<AnswerVersions, "table" | "itemId">,
  replaced: ReplacedAnswer,
): void {
  const answers = readNotes(intake, itemId)?.answers ?? [];
  writeNotes(intake, { id: itemId, tableName: table.name, answers: [...answers, replaced] });
}

export const changeNote = (
  intake: Intake,
  notes: ItemNotes,
  replaced: ReplacedAnswer,
  changes: Partial<ReplacedAnswer>,
): void =>
  writeNotes(intake, {
    ...notes,
    answers: notes.answers.map((one) => (one === replaced ? { ...one, ...changes } : one)),
  });

/** Adds a row that has come after its answer, or another version of it. */
export function noteBeside(
  intake: Intake,
  notes: ItemNotes,
  replaced: ReplacedAnswer,
  row: RowBeside,
  changes: Partial<ReplacedAnswer>,
): void {
  const keyOf = ({ tableName, row: one }: StoredBeside) =>
    tableName + tableOf({ tableName }).entity.getDirtyItemId(one);
  const stored = toStored(row);
  const others = replaced.beside.filter((one) => keyOf(one) !== keyOf(stored));
  changeNote(intake, notes, replaced, { ...changes, beside: [...others, stored] });
}
