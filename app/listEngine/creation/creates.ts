import type { Batch } from "../../database";

/** A batch that creates a list, with the list's id for the next batch. */
export type CreatingBatch = Batch & { readonly id: string };

export const creates = (id: string, statements: Batch): CreatingBatch =>
  Object.assign([...statements], { id });
