import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";

/** Tells whoever wants a list that would be over before it is there. In unix seconds. */
export const checkIsSeen = (expireTimestamp: number | null, seenFrom: number): boolean => {
  if (expireTimestamp === null || expireTimestamp > seenFrom) return true;
  SnackbarManager.show(t("The list would expire before anybody sees it. Let it expire later."));
  return false;
};
