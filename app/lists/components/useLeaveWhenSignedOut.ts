import { useEffect, useRef } from "react";
import { useSelector } from "react-redux";
import { useHistory } from "../../router";
import { LISTS_ROOT } from "../../router/paths";
import { selectAuthedPersonId } from "../../state/auth/personAuth";

/**
 * Leads away from a page that only somebody who is signed in may open. A list that they have begun to plan stays, since
 * anybody may finish it: whoever saves it is asked who they are.
 */
export const useLeaveWhenSignedOut = (path = LISTS_ROOT): void => {
  const history = useHistory();
  const isSignedIn = useSelector(selectAuthedPersonId) !== undefined;
  const wasSignedIn = useRef(isSignedIn);
  useEffect(() => {
    if (wasSignedIn.current && !isSignedIn && !history.unsaved.isThere()) history.replace(path);
    wasSignedIn.current = isSignedIn;
  }, [isSignedIn, history, path]);
};
