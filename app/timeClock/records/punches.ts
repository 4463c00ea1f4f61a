import { graphql, type GraphQLTaggedNode, type MutationParameters } from "relay-runtime";
import { logTimeclock } from "../../core/logging";
import type { Commit } from "../../graphql/client/intention";
import type { PunchFlags } from "../rules/flags";
import type { ClockInCamera_createClockPunch_Mutation as ClockIn } from "./__generated__/ClockInCamera_createClockPunch_Mutation.graphql";
import type { ClockOutCamera_clockOut_Mutation as ClockOut } from "./__generated__/ClockOutCamera_clockOut_Mutation.graphql";
import type { ClockOutCamera_createShiftActivity_Mutation as StartBreak } from "./__generated__/ClockOutCamera_createShiftActivity_Mutation.graphql";
import type { ClockOutCamera_updateShiftActivity_Mutation as EndBreak } from "./__generated__/ClockOutCamera_updateShiftActivity_Mutation.graphql";

// Mutations for punches and breaks, also for those that are entered by hand. Each takes the `commit` of `useSave`.
// Times are unix seconds, ids are global ids. A note is the reason for an entry by hand.

/** The paths of a photo and of its small copy. */
export interface PunchPhoto {
  readonly photoPath: string;
  readonly thumbnailPath: string;
}

interface Recorded {
  readonly id: string;
  /** The photo's file in the location's media folder. */
  readonly photoName: string | null;
}

interface Given {
  readonly photo?: PunchPhoto | null;
}

/**
 * Stores a punch with its photo. People are paid by their punches, so one whose photo can't be stored counts without
 * it.
 */
const commitPunch = async <Mutation extends MutationParameters>(
  commit: Commit,
  mutation: GraphQLTaggedNode,
  variables: Parameters<typeof commit<Mutation>>[0]["variables"],
  photo: PunchPhoto | null | undefined,
) => {
  if (!photo) return (await commit<Mutation>({ mutation, variables })).payload;
  try {
    return (await commit<Mutation>({ mutation, variables: { ...variables, ...photo } })).payload;
  } catch (error) {
    logTimeclock.error("PUNCH_PHOTO_NOT_KEPT", error);
    return (await commit<Mutation>({ mutation, variables })).payload;
  }
};

interface Stored {
  readonly id: string;
  readonly inPhoto?: { readonly name: string | null | undefined } | null;
  readonly outPhoto?: { readonly name: string | null | undefined } | null;
}

const toRecorded = (record: Stored | null | undefined): Recorded => {
  if (!record) throw new Error("Nothing was stored");
  return { id: record.id, photoName: (record.inPhoto ?? record.outPhoto)?.name ?? null };
};

interface ClockInGiven extends Given {
  readonly personId: string;
  readonly clockInTimestamp: number;
  readonly flags: PunchFlags;
  readonly manualInNote?: string;
}

export const clockIn = async (
  commit: Commit,
  { photo, flags: { earlyInFlag, lateInFlag, noShiftFlag }, ...punch }: ClockInGiven,
): Promise<Recorded> => {
  const { clockPunch } = await commitPunch<ClockIn>(
    commit,
    graphql`
      mutation ClockInCamera_createClockPunch_Mutation($input: ClockInInput!) {
        clockIn(input: $input) {
          clockPunch {
            clockInTimestamp
            id
            inPhoto {
              name
              id
            }
          }
        }
      }
    `,
    { ...punch, earlyInFlag, lateInFlag, noShiftFlag },
    photo,
  );
  return toRecorded(clockPunch);
};

interface ClockOutGiven extends Given {
  /** The id of the open punch. */
  readonly id: string;
  /** The id of the break in which the person went home. */
  readonly shiftActivityId?: string;
  readonly clockOutTimestamp: number;
  readonly flags: PunchFlags;
  readonly manualOutNote?: string;
}

export const clockOut = async (
  commit: Commit,
  { photo, flags: { earlyOutFlag, lateOutFlag, noShiftFlag, overMaxShift }, ...punch }: ClockOutGiven,
): Promise<Recorded> => {
  const { clockPunch } = await commitPunch<ClockOut>(
    commit,
    graphql`
      mutation ClockOutCamera_clockOut_Mutation($input: ClockOutInput!) {
        clockOut(input: $input) {
          clockPunch {
            clockOutTimestamp
            id
            outPhoto {
              name
              id
            }
          }
        }
      }
    `,
    { ...punch, earlyOutFlag, lateOutFlag, noShiftFlag, overMaxShift },
    photo,
  );
  return toRecorded(clockPunch);
};

interface StartBreakGiven extends Given {
  /** The id of the open punch. */
  readonly clockPunchId: string;
  readonly startTimestamp: number;
  readonly manualStartNote?: string;
}

export const startBreak = async (
  commit: Commit,
  { photo, ...activity }: StartBreakGiven,
): Promise<Recorded> => {
  const { shiftActivity } = await commitPunch<StartBreak>(
    commit,
    graphql`
      mutation ClockOutCamera_createShiftActivity_Mutation($input: CreateShiftActivityInput!) {
        createShiftActivity(input: $input) {
          shiftActivity {
            id
            startTimestamp
            createTimestamp
            updateTimestamp
            inPhoto {
              name
              id
            }
          }
        }
      }
    `,
    { ...activity, type: "BREAK" },
    photo,
  );
  return toRecorded(shiftActivity);
};

interface EndBreakGiven extends Given {
  /** The id of the running break. */
  readonly id: string;
  readonly endTimestamp: number;
  readonly manualEndNote?: string;
}

export const endBreak = async (commit: Commit, { photo, ...activity }: EndBreakGiven): Promise<Recorded> => {
  const { shiftActivity } = await commitPunch<EndBreak>(
    commit,
    graphql`
      mutation ClockOutCamera_updateShiftActivity_Mutation($input: UpdateShiftActivityInput!) {
        updateShiftActivity(input: $input) {
          shiftActivity {
            id
            endTimestamp
            outPhoto {
              name
              id
            }
          }
        }
      }
    `,
    activity,
    photo,
  );
  return toRecorded(shiftActivity);
};
