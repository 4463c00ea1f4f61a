import { useEffect, useRef } from "react";
import { useSelector } from "react-redux";
import { useHistory } from "../../router";
import { LISTS_ROOT } from "../../router/paths";
import { selectAuthedPersonId } from "../../state/auth/personAuth";

/**
 * Leaves a page for signed-in people when they are signed out. A list that they have begun to plan stays open, since
 * anybody may finish it: whoever saves it is asked to sign in.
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
