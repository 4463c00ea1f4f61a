import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { t } from "../../core/translator";
import { ERRORS } from "../../listEngine/constants";

const REASONS: Readonly<Record<string, (() => string) | undefined>> = {
  [ERRORS.FOLLOW_UP_PLANNED]: () => t("This follow-up has already been planned."),
  [ERRORS.FOLLOW_UP_GONE]: () => t("Somebody else has changed this meanwhile. Please look at how it is now."),
  [ERRORS.LIST_GONE]: () => t("This list was deleted or replaced by another one."),
  [ERRORS.LIST_SUBMITTED]: () => t("This list has been submitted and stays as it is."),
  [ERRORS.WORK_ORDER_GONE]: () => t("This work order was deleted."),
  [ERRORS.NOTE_GONE]: () => t("This logbook entry has been removed on a different device."),
};

/** Says why a list, follow-up, work order or note takes no more changes, when that is why saving failed. */
export const explainClosed = ({ message }: Error): string | undefined => REASONS[message]?.();

/** Tells the person so. Another try wouldn't help. Gives false for other errors, which the caller tells. */
export const tellWhyClosed = (error: Error): boolean => {
  const reason = explainClosed(error);
  if (reason) SnackbarManager.show(reason, { duration: SnackbarManager.LONG });
  return reason !== undefined;
};
