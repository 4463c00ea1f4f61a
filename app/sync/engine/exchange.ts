import { createQueue } from "../../core/async/createQueue";

/**
 * Uploads and downloads take their turn here, from reading the rows to the last write. Side by side, an older state of a row
 * could arrive after a newer one and stay. The live line waits for neither: see `overtakenRows.ts`.
 */
export const inTurn = createQueue();
