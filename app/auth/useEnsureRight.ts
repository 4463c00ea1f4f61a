import SnackbarManager from "../components/snackbar/SnackbarManager";
import { getState } from "../core/store/bridge";
import type { State } from "../core/store/state";
import { useAuth } from "./components/AuthProvider";

/**
 * Asks for a right, both when a form is opened and, as `ensure` of `useSave`, when it is saved: a form stays open after a
 * sign-out. If nobody is signed in, asks for the PIN. Shows `refusal` to somebody without the right.
 */
export const useEnsureRight = (
  selectHasRight: (state: State) => boolean | Promise<boolean>,
  refusal: string,
): (() => Promise<boolean>) => {
  const { ensureLoginAsync } = useAuth();
  return async () => {
    if (!(await ensureLoginAsync())) return false;
    const hasRight = await getState(selectHasRight);
    if (!hasRight) SnackbarManager.show(refusal);
    return hasRight;
  };
};
