import { useCallback } from "react";
import { useDispatch } from "react-redux";
import { reset } from "../peripherals/state/printerSetup";
import { endSetupFlow, PRINTER_SETUP_EVENTS } from "../printing/setup/marks";

/**
 * For whoever leaves the set-up of a printer, in the middle or not. What it has come to would otherwise be told of all
 * printers.
 */
export const useEndOfSetup = (): (() => void) => {
  const dispatch = useDispatch();
  return useCallback(() => {
    endSetupFlow(PRINTER_SETUP_EVENTS.PRINTER_SETUP_FAILURE, "User exited setup flow");
    dispatch(reset());
  }, [dispatch]);
};
