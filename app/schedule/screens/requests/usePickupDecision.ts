/*
 * Holds a manager's decision about the people who ask for one shift: either one of them is chosen
 * for approval, or several are marked and denied together. The choice and the marks are local
 * state that exclude each other per person, and both are compared with the current `pending` list
 * before they are handed to the screen. Approval runs through `useDecision`, while denial has its
 * own save, which sends one mutation per person and leaves the screen once nobody is left to
 * decide on.
 */
import { useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { explainFailure } from "../../../graphql/client/explainFailure";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { useAnimatedRouter } from "../../router";
import { useDecision } from "../../useDecision";
import { useSchedulingReview } from "../../useSchedulingReview";
import type { usePickupDecision_denyShiftPickup_Mutation } from "./__generated__/usePickupDecision_denyShiftPickup_Mutation.graphql";
import { getNewPendingRequestList } from "./pickupRequests";

const approveShiftPickup = graphql`
  mutation usePickupDecision_approveShiftPickup_Mutation($input: ScheduleDecisionInput!) {
    approveShiftPickup(input: $input) {
      scheduleShiftTrade {
        id
        status
      }
    }
  }
`;
const denyShiftPickup = graphql`
  mutation usePickupDecision_denyShiftPickup_Mutation($input: ScheduleDecisionInput!) {
    denyShiftPickup(input: $input) {
      scheduleShiftTrade {
        id
        status
      }
    }
  }
`;

/** Whom a manager denies, and the times of the shift that they have seen. */
interface Denied {
  readonly ids: readonly string[];
  readonly seenTimes: readonly number[];
}

/**
 * Taken from the helper's own signature, so that `pending` can be passed on to it without
 * conversion.
 */
type Pending = Parameters<typeof getNewPendingRequestList>[0];

/** Lets a manager choose one of the people who want a shift, or mark some to deny them. */
export const usePickupDecision = (pending: Pending, seenTimes: readonly number[]) => {
  const { goBackLeft } = useAnimatedRouter();
  const requestReview = useSchedulingReview();
  const ownPersonId = useSelector(selectAuthedPersonId);
  const [chosenId, setChosenId] = useState<string | null>(null);
  const [marks, setMarks] = useState<readonly string[]>([]);
  const isPending = (requestId: string | null) => pending.some(({ id }) => id === requestId);
  // Another manager may have decided on some of them meanwhile.
  const markedIds = marks.filter(isPending);

  // Only the approving half is used. Denial goes through the save below, because it covers several
  // people at once.
  const { approve, isApproving } = useDecision({
    approveMutation: approveShiftPickup,
    denyMutation: denyShiftPickup,
    event: "PICKUP",
  });
  const denial = useSave(
    async (commit, { ids, seenTimes }: Denied, reason?: string) => {
      // Waits for every answer, even after one has failed. `Promise.all` would reject at the first
      // failure, while other denials are still on their way.
      const answers = await Promise.allSettled(
        ids.map(async (id) => {
          await commit<usePickupDecision_denyShiftPickup_Mutation>({
            mutation: denyShiftPickup,
            variables: { id, reason },
            seen: { seenTimes },
            online: true,
          });
          // Runs once for each denial that succeeds, also when others in the same batch fail.
          // Nothing waits for it.
          void requestReview();
        }),
      );
      // The first refusal in the order of `ids` stands for all of them. With three ids of which
      // the second fails, the first and third stay denied, but the failure is reported and the
      // manager remains on the screen.
      const refusal = answers.find(({ status }) => status === "rejected");
      if (refusal) throw (refusal as PromiseRejectedResult).reason;
      SnackbarManager.show(t("Denied"));
      const denied = ids.map((id) => ({ id }));
      if (getNewPendingRequestList(pending, denied, ownPersonId).length === 0) goBackLeft();
    },
    {
      isTap: false,
      event: "PICKUP_NOT_DENIED",
      text: explainFailure(t("Server error. Cannot deny at this time.")),
    },
  );
  return {
    chosenId: isPending(chosenId) ? chosenId : null,
    markedIds,
    /** The same as long as nobody marks others. */
    marksKey: marks.join(" "),
    // Choosing somebody takes away their mark. With marks on "a" and "b", choosing "b" leaves only
    // "a" marked.
    choose: (id: string) => {
      setChosenId(id);
      setMarks((others) => others.filter((other) => other !== id));
    },
    // Toggles the mark, and drops the choice if it was the same person. Marking "b" again after
    // choosing them clears the choice and puts "b" at the end of the marks.
    onDeny: (id: string) => {
      setChosenId((chosen) => (chosen === id ? null : chosen));
      setMarks((others) => (others.includes(id) ? others.filter((other) => other !== id) : [...others, id]));
    },
    // Does nothing while nobody is chosen.
    onSubmitApprove: () => void (chosenId && approve({ id: chosenId, approvedTimestamp: null, seenTimes })),
    onSubmitDeny: denial.save,
    isApproving,
    isDenying: denial.isSaving,
  };
};
