import type { ItemChangePayload } from "../engine/answers/fieldsBuilder";

/** A new answer to one item. Only the fields that change are there, and null takes an answer back. */
export type ItemChanges = Pick<ItemChangePayload, "resultDouble" | "resultText">;

export const hasValue = ({ resultDouble, resultText }: ItemChanges): boolean =>
  resultDouble != null || Boolean(resultText);

/** Saves a change of one item. It shows at once; whether it was written is in `unsavedAnswers`. */
export type OnItemValueChange = (itemResultId: string, changes: ItemChanges) => void;

/** What the row gives the control that answers its item. */
export interface ItemControlProps {
  readonly itemResultId: string;
  readonly resultDouble: number | null | undefined;
  readonly resultText: string | null | undefined;
  /** What the item asks, which names the control. */
  readonly prompt: string;
  readonly isMultiline: boolean;
  readonly isReadOnly: boolean;
  /** The shown answer is on its way to the database. */
  readonly isSaving: boolean;
  readonly commit: (changes: ItemChanges) => void;
}
