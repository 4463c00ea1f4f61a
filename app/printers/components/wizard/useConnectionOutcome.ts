import { useEffect, useEffectEvent, useState } from "react";
import type { SetupStatus } from "../../../peripherals/printers/connectionStatus";
import { clock } from "../../../platform/clock";
import { useHistory } from "../../../router";
import { type PrinterSetup, usePrinterSetupWizard } from "./PrinterSetupContext";

/** Milliseconds for which the success is shown. */
const SUCCESS_TIME = 2000;

interface Outcome {
  readonly status: SetupStatus | undefined;
  /** The step after a success. */
  readonly next: string;
  readonly hasFailed: boolean;
  /** Entries for the step before, which shows them after a failure. */
  readonly failure: Partial<PrinterSetup>;
}

/**
 * For a step that only waits: goes on after a success, and back after a failure. Gives whether it has succeeded, even
 * if the status changes afterwards.
 */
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
