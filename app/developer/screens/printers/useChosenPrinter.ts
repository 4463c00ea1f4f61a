import { useSelector } from "react-redux";
import type { State } from "../../../core/store/state";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { selectPrinterDeviceByDeviceId } from "../../../peripherals/state/printers";
import { useParams } from "../../../router";

/** The printer that the path names, if the device manager knows it. */
export const useChosenPrinter = (): PrinterDevice | undefined => {
  const { id = "" } = useParams<"id">();
  return useSelector((state: State) => selectPrinterDeviceByDeviceId(state, id));
};
