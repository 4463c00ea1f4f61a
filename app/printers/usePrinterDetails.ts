import { useCallback, useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import { toGlobalId } from "../core/globalId";
import type { State } from "../core/store/state";
import type { PrinterDevice } from "../peripherals/deviceManager/devices";
import { getPrinterDetails } from "../peripherals/state/printerSettings";

const selectDetails = ({ printerSettings }: State) => printerSettings.printerDetails;

/** The settings that a printer reports, by their names. They are read when the screen opens, and again with `read`. */
export const usePrinterDetails = ({ databaseId = "" }: PrinterDevice) => {
  const dispatch = useDispatch();
  const { loading, details } = useSelector(selectDetails);
  const read = useCallback(
    () => void dispatch(getPrinterDetails(toGlobalId("Printer", databaseId))),
    [dispatch, databaseId],
  );
  useEffect(read, [read]);
  const names = Object.keys(details).toSorted();
  return { isLoading: loading, isMissing: !loading && names.length === 0, names, details, read };
};
