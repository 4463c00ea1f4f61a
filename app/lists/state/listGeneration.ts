import { createAction } from "@reduxjs/toolkit";
import type { CreateListInstanceInput } from "../tasks/background/__generated__/listGenerationMutation.graphql";

/** A list to make, in the form of the mutation `createListInstance`. */
export interface ListGenerationRequest {
  /** The location whose database gets the list. */
  readonly locationId: string;
  readonly authedPersonId: string | null;
  readonly input: Omit<CreateListInstanceInput, "clientMutationId" | "mode">;
}

/** Has lists made in the background. */
export const enqueueListGenerationJobs = createAction<readonly ListGenerationRequest[]>(
  "ENQUEUE_LIST_GENERATION_JOBS",
);
