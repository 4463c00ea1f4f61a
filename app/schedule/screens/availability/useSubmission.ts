import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";
import { type Commit, useSave } from "../../../graphql/client";
import { explainFailure } from "../../../graphql/client/explainFailure";
import { useOpenOverview } from "./useOpenOverview";

interface Submission {
  readonly event: string;
  /** What the person reads once it has worked. */
  readonly done: string;
  readonly write: (commit: Commit) => Promise<unknown>;
}

/** Sends a change of availability and leads to the overview. After a refusal the screen stays, and shows the reason. */
export const useSubmission = ({ event, done, write }: Submission) => {
  const openOverview = useOpenOverview();
  const { save, isSaving } = useSave(
    async (commit) => {
      await write(commit);
      SnackbarManager.show(done);
      openOverview();
    },
    { event, text: explainFailure(t("Unable to submit availability.")) },
  );
  return { submit: () => void save(), isSaving };
};
