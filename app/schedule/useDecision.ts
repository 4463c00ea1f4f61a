import type { GraphQLTaggedNode, MutationParameters } from "relay-runtime";
import { t } from "../core/translator";
import { type Commit, useSave } from "../graphql/client";
import { useAnimatedRouter } from "./router";
import { useSchedulingReview } from "./useSchedulingReview";

interface DecisionMutation extends MutationParameters {
  readonly variables: {
    readonly input: {
      readonly id: string;
      readonly reason?: string | null;
      readonly approvedTimestamp?: number | null;
    };
  };
}

interface Request {
  readonly id: string;
  /** Of the decision that stands, as the manager has seen it. The server doesn't let them replace another one. */
  readonly approvedTimestamp: number | null | undefined;
}

interface Options {
  readonly approveMutation: GraphQLTaggedNode;
  readonly denyMutation: GraphQLTaggedNode;
  /** Begins the names of the failures in the log, such as "TIME_OFF". */
  readonly event: string;
  /** After a refusal: somebody else may have decided. */
  readonly readAgain: () => void;
}

/** What the server has said, such as that somebody else was first, or that it has said nothing. */
export const getFailure =
  (unknown: string) =>
  ({ message }: Error): string =>
    message === t("Server error") ? unknown : message;

/** A manager's word on a request. Once it is given, they are back where they came from. */
export const useDecision = ({ approveMutation, denyMutation, event, readAgain }: Options) => {
  const { goBackLeft } = useAnimatedRouter();
  const requestReview = useSchedulingReview();
  const decide = async (
    commit: Commit,
    mutation: GraphQLTaggedNode,
    { id, approvedTimestamp }: Request,
    reason?: string,
  ) => {
    try {
      await commit<DecisionMutation>({
        mutation,
        online: true,
        variables: { id, reason, approvedTimestamp: approvedTimestamp ?? null },
      });
    } catch (error) {
      readAgain();
      throw error;
    }
    goBackLeft();
    void requestReview();
  };
  const approval = useSave((commit, request: Request) => decide(commit, approveMutation, request), {
    isTap: true,
    event: `${event}_NOT_APPROVED`,
    text: getFailure(t("Server error. Cannot approve at this time.")),
  });
  const denial = useSave(
    (commit, request: Request, reason?: string) => decide(commit, denyMutation, request, reason),
    {
      isTap: true,
      event: `${event}_NOT_DENIED`,
      text: getFailure(t("Server error. Cannot deny at this time.")),
    },
  );
  return {
    approve: approval.save,
    deny: denial.save,
    isApproving: approval.isSaving,
    isDenying: denial.isSaving,
  };
};
