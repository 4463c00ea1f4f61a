import { useEffect, useEffectEvent } from "react";
import { useAuth } from "../../auth/components/AuthProvider";
import { ALL_DAY } from "../rules/sessions";

/**
 * Signs out whoever else is signed in once a person has entered their PIN at the clock. They would go on under the other's
 * name, and each touch would renew that session.
 */
export const useEndOtherSession = (personId: string, isPinEntered: boolean): void => {
  const { authedPersonId, isAuthed, isSharedDevice, loginTimeout, logout } = useAuth();
  const end = useEffectEvent(() => {
    if (isSharedDevice && isAuthed && authedPersonId !== personId && loginTimeout < ALL_DAY) logout();
  });
  useEffect(() => {
    if (isPinEntered) end();
  }, [isPinEntered]);
};
