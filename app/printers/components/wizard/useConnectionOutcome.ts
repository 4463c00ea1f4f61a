import { useEffect, useEffectEvent, useState } from "react";
import type { SetupStatus } from "../../../peripherals/printers/connectionStatus";
import { clock } from "../../../platform/clock";
import { useHistory } from "../../../router";
import { type PrinterSetup, usePrinterSetupWizard } from "./PrinterSetupContext";

/** Milliseconds. People see that it has worked. */
const SUCCESS_TIME = 2000;

interface Outcome {
  readonly status: SetupStatus | undefined;
  /** The step after a success. */
  readonly next: string;
  readonly hasFailed: boolean;
  /** What the step before says after a failure. */
  readonly failure: Partial<PrinterSetup>;
}

/** A step that only waits leads on by itself, or back. Says whether it has succeeded, also when the status changes again. */
export const useConnectionOutcome = ({ status, next, hasFailed, failure }: Outcome): boolean => {
  const history = useHistory();
  const { change } = usePrinterSetupWizard();
  const [isConnected, setIsConnected] = useState(false);
  if (status === "CONNECTED" && !isConnected) setIsConnected(true);
  useEffect(() => {
    if (!isConnected || hasFailed) return undefined;
    const timer = clock.setTimeout(() => history.push(next), SUCCESS_TIME);
    return () => clock.clearTimeout(timer);
  }, [hasFailed, history, isConnected, next]);
  const goBack = useEffectEvent(() => {
    change(failure);
    history.goBack();
  });
  useEffect(() => {
    if (hasFailed) goBack();
  }, [hasFailed]);
  return isConnected;
};
