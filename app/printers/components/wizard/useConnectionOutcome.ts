import { useEffect, useEffectEvent } from "react";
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
  /** What the step before says then. */
  readonly failure: Partial<PrinterSetup>;
}

/** A step that only waits leads on by itself, or back. */
export const useConnectionOutcome = ({ status, next, hasFailed, failure }: Outcome): void => {
  const history = useHistory();
  const { change } = usePrinterSetupWizard();
  const isConnected = status === "CONNECTED";
  useEffect(() => {
    if (!isConnected) return undefined;
    const timer = clock.setTimeout(() => history.push(next), SUCCESS_TIME);
    return () => clock.clearTimeout(timer);
  }, [history, isConnected, next]);
  const goBack = useEffectEvent(() => {
    change(failure);
    history.goBack();
  });
  useEffect(() => {
    if (hasFailed) goBack();
  }, [hasFailed]);
};
