import type { Batch } from "../../database";

/** A batch that creates a list carries the list's id, so that the next batch can refer to it. */
export type CreatingBatch = Batch & { readonly id: string };

export const creates = (id: string, statements: Batch): CreatingBatch =>
  Object.assign([...statements], { id });
