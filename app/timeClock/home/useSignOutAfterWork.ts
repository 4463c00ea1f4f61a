import { useStore } from "react-redux";
import { useAuth } from "../../auth/components/AuthProvider";
import { useGone } from "../../components/useGone";
import type { State } from "../../core/store/state";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import type { ClockAction } from "../rules/types";

/**
 * To be called after each stored action at the clock. Whoever has clocked out or begun a break is signed out when their
 * pop-ups are gone. A slow camera may have kept the punch until after that.
 */
export const useSignOutAfterWork = (personId: string) => {
  const { isSharedDevice, logout } = useAuth();
  const store = useStore<State>();
  const gone = useGone();
  return async (action: ClockAction): Promise<void> => {
    if (!isSharedDevice || (action !== "CLOCK_OUT" && action !== "BREAK_IN")) return;
    await gone;
    if (selectAuthedPersonId(store.getState()) === personId) logout();
  };
};
