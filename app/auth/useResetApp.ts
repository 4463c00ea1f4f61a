import { useState } from "react";
import { useIsOffline } from "../graphql/client";
import { mayLoseAll } from "../router";
import { type ResetOrigin, resetApp } from "./reset";

/** For screens that can start over, which ends in a restart. Asks first about what people have begun. */
export const useResetApp = () => {
  const [resetInProgress, setResetInProgress] = useState(false);
  /** Only with a connection, since the server has to be told that the device leaves. */
  const enableReset = !useIsOffline();
  const reset = async (
    origin: ResetOrigin,
    renewAuthDeviceKey: boolean,
    everything = false,
  ): Promise<void> => {
    if (resetInProgress || !(await mayLoseAll())) return;
    setResetInProgress(true);
    await resetApp(origin, renewAuthDeviceKey, everything);
  };
  return { reset, resetInProgress, enableReset };
};
