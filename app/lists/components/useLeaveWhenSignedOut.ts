import { useEffect, useRef } from "react";
import { useSelector } from "react-redux";
import { useHistory } from "../../router";
import { LISTS_ROOT } from "../../router/paths";
import { selectAuthedPersonId } from "../../state/auth/personAuth";

/** What somebody has entered stays. Whoever saves it is asked who they are. */
export const useLeaveWhenSignedOut = (path = LISTS_ROOT): void => {
  const history = useHistory();
  const isSignedIn = useSelector(selectAuthedPersonId) !== undefined;
  const wasSignedIn = useRef(isSignedIn);
  useEffect(() => {
    if (wasSignedIn.current && !isSignedIn && !history.unsaved.isThere()) history.replace(path);
    wasSignedIn.current = isSignedIn;
  }, [isSignedIn, history, path]);
};
