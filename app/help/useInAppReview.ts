/*
 * Puts at most one question about the application per call and sends its outcome to the server.
 * `requestReview` first checks the device and the feature flag, then `ask` fetches what may be
 * shown and turns the store's or the modal's result into a status for `record`. A null status
 * means that no question was put, so nothing is recorded. An error on the way is logged and
 * recorded as REVIEW_FAIL.
 */
import { type ComponentType, useContext } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { type PopupProps, usePromisePortal } from "../components";
import { useStable } from "../components/useStable";
import { attempt } from "../core/async/attempt";
import { onError } from "../core/logging";
import { nowInSeconds } from "../core/time";
import { EnvironmentContext, fetchQueryData, getCurrentModeInput } from "../graphql/client";
import { commitInBackground } from "../graphql/client/mutations";
import { storeReview } from "../platform/storeReview";
import { selectIsPersonalOrEmployeeDevice } from "../state/auth/deviceAuth";
import { isFeatureEnabled } from "../state/featureToggles";
import type { useInAppReview_createReviewHistory_Mutation } from "./__generated__/useInAppReview_createReviewHistory_Mutation.graphql";
import type { useInAppReview_reviewPromptStatus_Query } from "./__generated__/useInAppReview_reviewPromptStatus_Query.graphql";
import {
  getCorrectStatus,
  IN_APP_REVIEW_STATUS,
  type InAppReviewModule,
  type InAppReviewStatus,
  type ReviewOutcome,
} from "./inAppReview";

const statusQuery = graphql`
  query useInAppReview_reviewPromptStatus_Query($module: ReviewModuleType, $mode: ModeInput!) {
    reviewPromptStatus(module: $module, mode: $mode) {
      canShowReview
      canShowModal
    }
  }
`;

const historyMutation = graphql`
  mutation useInAppReview_createReviewHistory_Mutation($input: CreateReviewHistoryInput!) {
    createReviewHistory(input: $input) {
      reviewHistory {
        id
      }
    }
  }
`;

/**
 * Made once for the module, so that `useSelector` gets the same selector on each render.
 */
const isAppReviewFeatureFlagEnabled = isFeatureEnabled(
  "MOBILE_HIDE_APP_REVIEW",
  "MOBILE_HIDE_APP_REVIEW_OVERRIDE",
);

interface Options {
  readonly module?: InAppReviewModule;
  /** The application's own question, for when the store's is not due. */
  readonly ModalComponent: ComponentType<PopupProps<ReviewOutcome>>;
}

/**
 * Nobody waits for the mutation: `void` drops the result, so a caller can't learn here whether the
 * server got the status.
 */
const record = (status: InAppReviewStatus): void =>
  void attempt("REVIEW_NOT_RECORDED", () =>
    commitInBackground<useInAppReview_createReviewHistory_Mutation>({
      mutation: historyMutation,
      variables: { status, timestamp: nowInSeconds() },
      online: true,
    }),
  );

/**
 * Gives a function for when something has gone well. It may ask people how they like the application: the server
 * decides whether, and keeps the outcome. Nobody is asked on a shared device.
 */
export const useInAppReview = ({ module, ModalComponent }: Options) => {
  const { online } = useContext(EnvironmentContext);
  const { showPortalAsync } = usePromisePortal();
  const isAsked = useSelector(selectIsPersonalOrEmployeeDevice);
  const isOn = useSelector(isAppReviewFeatureFlagEnabled);

  const ask = async (): Promise<InAppReviewStatus | null> => {
    const data = await fetchQueryData<useInAppReview_reviewPromptStatus_Query>(online, statusQuery, {
      module,
      mode: getCurrentModeInput(),
    });
    // An answer without a status leaves both undefined, which ends in null like two refusals.
    const { canShowReview, canShowModal } = data?.reviewPromptStatus ?? {};
    if (canShowReview) {
      // The store's question has priority. Where the store has none, the result is null even if
      // `canShowModal` is true, so the modal doesn't step in.
      if (!(await storeReview.isAvailable())) return null;
      return getCorrectStatus({ wasInAppReviewLaunched: await storeReview.request() });
    }
    if (!canShowModal) return null;
    // A cancelled modal counts as IGNORED, whatever its data. An unknown response would become
    // REVIEW_FAIL, since `wasInAppReviewLaunched` isn't given here.
    const { cancelled, data: modalResponse } = await showPortalAsync(ModalComponent);
    return getCorrectStatus({ modalWasCancelled: cancelled, modalResponse });
  };
  const requestReview = useStable(async (): Promise<void> => {
    // Comes before the query, so a shared device doesn't even send one.
    if (!isAsked || !isOn) return;
    try {
      const status = await ask();
      if (status) record(status);
    } catch (error) {
      // A rejection of `ask` ends here, so callers may drop the promise, as in `void
      // requestReview()`.
      onError("REVIEW_NOT_REQUESTED", error);
      record(IN_APP_REVIEW_STATUS.REVIEW_FAIL);
    }
  });
  return { requestReview };
};
