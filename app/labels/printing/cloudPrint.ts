/*
 * Asks other devices to print labels through a GraphQL mutation and sorts what comes back into
 * printed, failed or unknown. The caller gets just a success flag, which is false for an unknown
 * outcome as well, so the difference between the last two lies in the message. It matters to
 * people: a message that says failed invites a second print, which could give them labels twice if
 * the first ones did come out.
 */
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { getState } from "../../core/store/bridge";
import { t } from "../../core/translator";
import { commitInBackground } from "../../graphql/client/mutations";
import { isAnswerLost } from "../../http/isAnswerLost";
import type { LabelPrintingProvider_DispatchPrintJobMutation } from "../../printing/cloud/__generated__/LabelPrintingProvider_DispatchPrintJobMutation.graphql";
import { dispatchMobileAppCommand } from "../../printing/cloud/dispatchMobileAppCommand";
import { NOT_CONFIRMED } from "../../printing/cloud/executePrintCommand";
import { selectIsDeviceOnline } from "../../state/syncInfo";
import type { Label } from "./PrintRequest";

type Payload = NonNullable<
  NonNullable<LabelPrintingProvider_DispatchPrintJobMutation["response"]["printLabels"]>[number]
>;

const errorOf = ({ errorMessage, mobileAppCommand }: Payload) => errorMessage || mobileAppCommand?.errorCode;
const isPrinted = ({ succeeded, mobileAppCommand }: Payload) =>
  succeeded === true || Boolean(mobileAppCommand?.completionTimestamp);

const fail = (error: string) => {
  SnackbarManager.show(t("Cloud print failed: {{error}}", { error }));
  return { success: false };
};

/** Says that the outcome isn't known, since the labels may have come out. */
const leaveOpen = () => {
  SnackbarManager.show(t("Cloud print request timed out. Status cannot be determined."));
  return { success: false };
};

/** Has other devices of the location print labels. It succeeds only if all labels are known to be printed. */
export const cloudPrintLabels = async (
  labels: readonly Pick<Label, "id">[],
  quantity = 1,
): Promise<{ readonly success: boolean }> => {
  // With nothing to print, this returns before the check of the connection, so an empty request
  // succeeds offline too and shows no message.
  if (labels.length === 0) return { success: true };
  if (!(await getState(selectIsDeviceOnline))) return fail(t("Check your connection."));
  // The other device may take half a minute to answer, so people are told at once.
  SnackbarManager.show(t("Printing on another device..."));
  try {
    const { payload } = await commitInBackground<LabelPrintingProvider_DispatchPrintJobMutation>({
      mutation: dispatchMobileAppCommand,
      variables: { printLabels: labels.map(({ id: labelId }) => ({ labelId, quantity })) },
      online: true,
      withoutClientMutationId: true,
    });
    const results = payload.filter((result) => result != null);
    const error = results.map(errorOf).find(Boolean);
    // One error decides for the whole batch, even if other labels were printed. NOT_CONFIRMED
    // isn't reported as a failure, as it leaves open whether a label came out.
    if (error) return error === NOT_CONFIRMED ? leaveOpen() : fail(error);
    // `every` is true for an empty list, so the length needs its own check: without it, an answer
    // with no results would count as printed.
    if (results.length === 0 || !results.every(isPrinted)) return leaveOpen();
    SnackbarManager.show(t("Cloud print success"));
    return { success: true };
  } catch (error) {
    // A lost answer says nothing about the request, which may have got through before the
    // connection broke.
    return isAnswerLost(error) ? leaveOpen() : fail((error as Error).message);
  }
};
