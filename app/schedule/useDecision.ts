import type { GraphQLTaggedNode, MutationParameters } from "relay-runtime";
import SnackbarManager from "../components/snackbar/SnackbarManager";
import { t } from "../core/translator";
import { type Commit, useSave } from "../graphql/client";
import { explainFailure } from "../graphql/client/explainFailure";
import { useAnimatedRouter } from "./router";
import { useSchedulingReview } from "./useSchedulingReview";

interface DecisionMutation extends MutationParameters {
  readonly variables: {
    readonly input: {
      readonly id: string;
      readonly reason?: string | null;
    };
  };
}

export interface DecidedRequest {
  readonly id: string;
  /**
   * The time of the last decision that the manager has seen. If another one was made since, the server refuses to
   * replace it.
   */
  readonly approvedTimestamp: number | null | undefined;
  /** The times on the manager's screen. If they have changed since, the server refuses the decision. */
  readonly seenTimes: readonly unknown[];
  /** The same for the locations of time off. */
  readonly seenLocationIds?: readonly string[];
}

export interface DecisionOptions {
  readonly approveMutation: GraphQLTaggedNode;
  readonly denyMutation: GraphQLTaggedNode;
  /** The beginning of the event's names in the log, such as "TIME_OFF". */
  readonly event: string;
}

/** Sends a manager's decision on a request, and leads back to where the manager came from. */
export const useDecision = ({ approveMutation, denyMutation, event }: DecisionOptions) => {
  const { goBackLeft } = useAnimatedRouter();
  const requestReview = useSchedulingReview();
  const decide = async (
    commit: Commit,
    mutation: GraphQLTaggedNode,
    { id, approvedTimestamp, seenTimes, seenLocationIds }: DecidedRequest,
    reason?: string,
  ) => {
    await commit<DecisionMutation>({
      mutation,
      online: true,
      variables: { id, reason },
      seen: { approvedTimestamp: approvedTimestamp ?? null, seenTimes, seenLocationIds },
    });
    SnackbarManager.show(mutation === approveMutation ? t("Approved") : t("Denied"));
    goBackLeft();
    void requestReview();
  };
  const approval = useSave((commit, request: DecidedRequest) => decide(commit, approveMutation, request), {
    isTap: false,
    event: `${event}_NOT_APPROVED`,
    text: explainFailure(t("Server error. Cannot approve at this time.")),
  });
  const denial = useSave(
    (commit, request: DecidedRequest, reason?: string) => decide(commit, denyMutation, request, reason),
    {
      isTap: false,
      event: `${event}_NOT_DENIED`,
      text: explainFailure(t("Server error. Cannot deny at this time.")),
    },
  );
  return {
    approve: approval.save,
    deny: denial.save,
    isApproving: approval.isSaving,
    isDenying: denial.isSaving,
  };
};
