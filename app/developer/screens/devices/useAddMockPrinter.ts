import { useDispatch } from "react-redux";
import { useSave } from "../../../graphql/client";
import { addDevice } from "../../../peripherals/state/deviceManager";
import { createPrinter } from "../../../printing/printers/printerMutations";

/** Values for both the database and the device manager. */
const shared = {
  name: "Mock Printer",
  model: "ZD000",
  serial: "mockSerial",
  interfaces: ["WiFi", "BT"],
  ipAddress: "192.168.1.255",
  labelSize: "1x1",
} as const;

/** The state of the device manager. No real printer has some of these values. */
const mockPrinter = {
  ...shared,
  id: "mockPrinterId",
  typeIds: { ZEBRA: "MockSerial" },
  connected: [],
  connectivity: "no idea",
  isDefault: true,
  fwCheckTime: 0,
  port: "6061",
  touches: ["wut?"],
};

/** Gives a function that adds an invented printer to the devices and to the location's printers. */
export const useAddMockPrinter = () => {
  const dispatch = useDispatch();
  const { save } = useSave(
    async (commit) => {
      dispatch({ type: addDevice.type, payload: mockPrinter });
      const fields = { ...shared, firmware: "", manufacturer: "Zebra", isShared: false };
      await createPrinter(commit, mockPrinter.id, fields);
    },
    { event: "MOCK_PRINTER_NOT_SAVED", text: "The mock printer could not be saved" },
  );
  return save;
};
