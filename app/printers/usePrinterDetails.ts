import { useCallback, useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import { toGlobalId } from "../core/globalId";
import type { State } from "../core/store/state";
import type { PrinterDevice } from "../peripherals/deviceManager/devices";
import { getPrinterDetails } from "../peripherals/state/printerSettings";

const selectDetails = ({ printerSettings }: State) => printerSettings.printerDetails;

/** What a printer tells of its own settings, by their names. It is asked when a screen opens, and with `read` once more. */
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
