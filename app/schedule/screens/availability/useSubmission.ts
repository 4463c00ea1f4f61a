import { useState } from "react";
import { useSelector } from "react-redux";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";
import { type Commit, useSave } from "../../../graphql/client";
import { explainFailure, isOutdated } from "../../../graphql/client/explainFailure";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import type { AvailabilityFlowState } from "../../availability/flowState";
import { checkIfExceptionIsOver } from "../../availability/requests";
import { useOpenOverview } from "./useOpenOverview";
import { usePersonAvailability } from "./usePersonAvailability";

interface Submission {
  readonly flow: AvailabilityFlowState;
  readonly event: string;
  /** What the person reads once it has worked. */
  readonly done: string;
  /** `seenTimes` tell the server which state of a changed availability the person has seen. */
  readonly write: (commit: Commit, seenTimes: AvailabilityFlowState["seenTimes"]) => Promise<unknown>;
}

/**
 * Sends a change of availability and leads to the overview. After a refusal the screen stays, and shows the reason. If
 * another device has changed the availability, `newer` has what it is by now, and who has seen that may replace it.
 */
export const useSubmission = ({ flow, event, done, write }: Submission) => {
  const { availabilityId, proxyModeForPersonId } = flow;
  const openOverview = useOpenOverview();
  const ownPersonId = useSelector(selectAuthedPersonId);
  const [timesRefused, setTimesRefused] = useState(0);
  const { query, availability } = usePersonAvailability(
    timesRefused > 0 ? (proxyModeForPersonId ?? ownPersonId) : undefined,
  );
  const { groups = [], exceptions = [] } = availability ?? {};
  // Of an exception that the other device has replaced or ended, nothing is left to replace.
  const item = [...groups, ...exceptions.filter((exception) => !checkIfExceptionIsOver(exception))].find(
    ({ id }) => id === availabilityId,
  );
  const seenTimes = item?.seenTimes ?? flow.seenTimes;

  const explain = explainFailure(t("Unable to submit availability."));
  const { save, isSaving } = useSave(
    async (commit) => {
      await write(commit, seenTimes);
      SnackbarManager.show(done);
      openOverview();
    },
    {
      event,
      text(error) {
        if (isOutdated(error)) setTimesRefused((count) => count + 1);
        return explain(error);
      },
    },
  );
  return { submit: () => void save(), isSaving, seenTimes, newer: { timesRefused, query, item } };
};
