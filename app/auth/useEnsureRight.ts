import SnackbarManager from "../components/snackbar/SnackbarManager";
import { getState } from "../core/store/bridge";
import type { State } from "../core/store/state";
import { useAuth } from "./components/AuthProvider";

/**
 * For what only some people may change: asked when it opens and again when it is saved, since a form stays when its person
 * is signed out. Whoever is there by then signs in, and hears `refusal` without the right.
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
