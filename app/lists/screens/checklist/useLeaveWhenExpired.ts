import { useEffect } from "react";
import { useSelector } from "react-redux";
import { useCurrent } from "../../../components/useCurrent";
import { nowInSeconds } from "../../../core/time";
import { closeList } from "../../../items/navigation/openList";
import { useHistory } from "../../../router";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";

const INTERVAL = 1000;

/**
 * Closes an expired list when nobody is signed in: left open in the evening, it would take the first answers of the
 * next morning. Somebody who is signed in may finish it.
 */
export const useLeaveWhenExpired = (
  expireTimestamp: number | null | undefined,
  viewOnlyMode: boolean,
): void => {
  const history = useHistory();
  const isSignedIn = useSelector(selectAuthedPersonId) !== undefined;
  const isExpired = useCurrent(() => nowInSeconds() > (expireTimestamp ?? Infinity), INTERVAL);
  const isLeftOver = isExpired && !isSignedIn && !viewOnlyMode;
  useEffect(() => {
    if (isLeftOver) closeList(history);
  }, [isLeftOver, history]);
};
