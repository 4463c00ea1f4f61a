import { useEffect } from "react";
import { useDispatch } from "react-redux";
import {
  disableAutoPersistentStatusCheck,
  enableAutoPersistentStatusCheck,
} from "../../peripherals/state/printers";
import { usePrinterStatusChecks } from "../../printers/usePrinterStatusChecks";
import { StatusCheckProfile } from "../../printing/status/printerStatusStore";

/** For what shows how the printers are: that stays true while it is there. */
export const usePrintersShown = (): void => {
  const dispatch = useDispatch();
  usePrinterStatusChecks(StatusCheckProfile.HIGH);
  useEffect(() => {
    dispatch(enableAutoPersistentStatusCheck());
    return () => void dispatch(disableAutoPersistentStatusCheck());
  }, [dispatch]);
};
