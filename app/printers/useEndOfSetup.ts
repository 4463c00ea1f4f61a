import { useCallback } from "react";
import { useDispatch } from "react-redux";
import { reset } from "../peripherals/state/printerSetup";
import { endSetupFlow, PRINTER_SETUP_EVENTS } from "../printing/setup/marks";

/**
 * Gives the function to call when somebody leaves the set-up of a printer, also before its end. It clears the state of
 * the set-up, which would otherwise be shown for other printers.
 */
export const useEndOfSetup = (): (() => void) => {
  const dispatch = useDispatch();
  return useCallback(() => {
    endSetupFlow(PRINTER_SETUP_EVENTS.PRINTER_SETUP_FAILURE, "User exited setup flow");
    dispatch(reset());
  }, [dispatch]);
};
