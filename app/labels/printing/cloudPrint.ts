import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { t } from "../../core/translator";
import { commitInBackground } from "../../graphql/client/mutations";
import { HttpError } from "../../http/httpClient";
import type { LabelPrintingProvider_DispatchPrintJobMutation } from "../../printing/cloud/__generated__/LabelPrintingProvider_DispatchPrintJobMutation.graphql";
import { dispatchMobileAppCommand } from "../../printing/cloud/dispatchMobileAppCommand";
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

/**
 * Has other devices of the location print labels. One failure spoils it. It counts as printed only when that is known of all that
 * was sent.
 */
export const cloudPrintLabels = async (
  labels: readonly Pick<Label, "id">[],
  quantity = 1,
): Promise<{ readonly success: boolean }> => {
  if (labels.length === 0) return { success: true };
  // The other device may take half a minute to answer.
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
    if (error) return fail(error);
    const success = results.length > 0 && results.every(isPrinted);
    SnackbarManager.show(
      success ? t("Cloud print success") : t("Cloud print request timed out. Status cannot be determined."),
    );
    return { success };
  } catch (error) {
    const { message, cause } = error as Error;
    const isUnanswered = cause instanceof HttpError && !cause.response;
    return fail(isUnanswered ? t("Check your connection.") : message);
  }
};
