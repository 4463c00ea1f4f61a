/*
 * Opens the next page two seconds after the status becomes CONNECTED.
 */
import { useEffect } from "react";
import type { SetupStatus } from "../../../peripherals/printers/connectionStatus";
import { clock } from "../../../platform/clock";
import { useHistory } from "../../../router";

/** Milliseconds. People see that it has worked. */
const SUCCESS_TIME = 2000;

export const useGoOnWhenConnected = (status: SetupStatus | undefined, next: string): void => {
  const history = useHistory();
  const isConnected = status === "CONNECTED";
  useEffect(() => {
    if (!isConnected) return undefined;
    const timer = clock.setTimeout(() => history.push(next), SUCCESS_TIME);
    // Runs when the status changes or the page goes, so a connection lost within the two seconds
    // cancels the move.
    return () => clock.clearTimeout(timer);
  }, [history, isConnected, next]);
};
