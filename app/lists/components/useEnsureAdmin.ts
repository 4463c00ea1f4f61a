import { useAuth } from "../../auth/components/AuthProvider";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { getState } from "../../core/store/bridge";
import { t } from "../../core/translator";
import { selectIsDeviceAdmin } from "../../state/auth/personAuth";

/** A form stays when its admin is signed out. Whoever saves it then signs in, and has to be an admin too. */
export const useEnsureAdmin = (): (() => Promise<boolean>) => {
  const { ensureLoginAsync } = useAuth();
  return async () => {
    if (!(await ensureLoginAsync())) return false;
    const isAdmin = await getState(selectIsDeviceAdmin);
    if (!isAdmin) SnackbarManager.show(t("Only device admins are allowed to change these settings."));
    return isAdmin;
  };
};
