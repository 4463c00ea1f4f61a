import type { Action } from "redux";
import { clock } from "../../platform/clock";
import { userLogout } from "../../state/auth/personAuth";
import { leaving } from "./leaving";

/** Signs out whoever is there, once what they are still entering is saved. */
export const signOut = (dispatch: (action: Action) => unknown, forceLogout?: boolean): void => {
  leaving.tell();
  // Waits, because `leaving` has answers saved, and they read the person from the store a few promises later.
  clock.setTimeout(() => dispatch(userLogout(forceLogout)), 0);
};
