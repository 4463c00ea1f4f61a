import { useEffect, useRef } from "react";
import { useSelector } from "react-redux";
import { useHistory } from "../../../router";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";

/** Nobody goes on with the list that somebody else has begun to make. */
export const useLeaveWhenSignedOut = (): void => {
  const history = useHistory();
  const isSignedIn = useSelector(selectAuthedPersonId) !== undefined;
  const wasSignedIn = useRef(isSignedIn);
  useEffect(() => {
    if (wasSignedIn.current && !isSignedIn) history.replace("/lists");
    wasSignedIn.current = isSignedIn;
  }, [isSignedIn, history]);
};
