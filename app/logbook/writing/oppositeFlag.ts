import type { FlagTypeEnum } from "./__generated__/withNoteMutations_newAction_Mutation.graphql";

/** What a press on the flag of a note makes of it. */
export const oppositeFlag = (flagType: string | null | undefined): FlagTypeEnum =>
  flagType === "FLAGGED" ? "RESOLVED" : "FLAGGED";
