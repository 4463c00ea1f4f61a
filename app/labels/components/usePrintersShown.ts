/*
 * Asks for status checks at the high profile, and keeps the automatic check on from mounting to
 * unmounting.
 */
import { useEffect } from "react";
import { useDispatch } from "react-redux";
import {
  disableAutoPersistentStatusCheck,
  enableAutoPersistentStatusCheck,
} from "../../peripherals/state/printers";
import { usePrinterStatusChecks } from "../../printers/usePrinterStatusChecks";
import { StatusCheckProfile } from "../../printing/status/printerStatusStore";

/** Keeps the status of printers up to date. For components that show it. */
export const usePrintersShown = (): void => {
  const dispatch = useDispatch();
  usePrinterStatusChecks(StatusCheckProfile.HIGH);
  useEffect(() => {
    dispatch(enableAutoPersistentStatusCheck());
    // An effect's cleanup should return nothing, so `void` drops what dispatch gives back.
    return () => void dispatch(disableAutoPersistentStatusCheck());
  }, [dispatch]);
};
