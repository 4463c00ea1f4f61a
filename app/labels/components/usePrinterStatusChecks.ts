/*
 * Sets how the printers are checked and turns the automatic check on while a component is mounted,
 * then undoes both.
 */
import { useEffect } from "react";
import { useDispatch } from "react-redux";
import {
  disableAutoPersistentStatusCheck,
  enableAutoPersistentStatusCheck,
} from "../../peripherals/state/printers";
import { PrinterStatusStore, StatusCheckProfile } from "../../printing/status/printerStatusStore";

/** While the screen is there, the printers are asked how they are. */
export const usePrinterStatusChecks = (profile: StatusCheckProfile = StatusCheckProfile.MEDIUM): void => {
  const dispatch = useDispatch();
  useEffect(() => {
    // Read before the new profile is set. When `profile` changes, the cleanup runs first, so this
    // finds the restored value.
    const former = PrinterStatusStore.getStatusCheckProfile();
    PrinterStatusStore.setStatusCheckProfile(profile);
    dispatch(enableAutoPersistentStatusCheck());
    return () => {
      PrinterStatusStore.setStatusCheckProfile(former);
      dispatch(disableAutoPersistentStatusCheck());
    };
  }, [dispatch, profile]);
};
