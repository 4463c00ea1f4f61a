import { useSelector } from "react-redux";
import type { State } from "../../../core/store/state";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { selectPrinterDeviceByDeviceId } from "../../../peripherals/state/printers";
import { useParams } from "../../../router";

/** The one that the path names, as long as the device manager knows it. */
export const useChosenPrinter = (): PrinterDevice | undefined => {
  const { id = "" } = useParams<"id">();
  return useSelector((state: State) => selectPrinterDeviceByDeviceId(state, id));
};
