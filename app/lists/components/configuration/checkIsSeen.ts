import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";

/** Tells whoever wants a list that would be over before it is there, or at once. In unix seconds. */
export const checkIsSeen = (expireTimestamp: number | null, seenFrom: number): boolean => {
  if (expireTimestamp === null || expireTimestamp > seenFrom) return true;
  SnackbarManager.show(t("The list would expire before anybody can do it. Let it expire later."));
  return false;
};
