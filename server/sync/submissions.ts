import type { Intake } from "./intake";

/** A note that the server keeps for the device that has submitted a list. */
const SUBMISSION = "Submission";

/**
 * Notes which device has submitted a list. Of several the first one does, and only its answers belong to the
 * submission.
 */
export const noteSubmission = (intake: Intake, listId: string): void =>
  intake.remember(SUBMISSION, listId, { row: {}, startedFrom: 0 });

export const hasSubmitted = (intake: Intake, listId: string): boolean =>
  intake.recall(SUBMISSION, listId) !== undefined;
