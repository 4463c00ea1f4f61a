import { createQueue } from "../../platform/createQueue";

/**
 * Uploads and downloads run one at a time, from reading rows to the last write. Otherwise an older version of a row
 * could arrive after a newer one and stay. The live line doesn't wait: see `overtakenRows.ts`.
 */
export const inTurn = createQueue();
