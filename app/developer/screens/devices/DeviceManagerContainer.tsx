/*
 * Connects the device manager screen to the store and to the native USB module. Status, rows and
 * interface states come from selectors, while the chosen interfaces, the pressed device and the
 * open dialog are local state that ends with the screen. Initialising, discovery and the routines
 * of a pressed device share the one list of chosen interfaces. Presses come back from
 * DeviceManager as callbacks and turn into actions, local state or a drawer with debug text.
 */
import { useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { usePromisePortal } from "../../../components/portal/PromisePortal";
import type { State } from "../../../core/store/state";
import { STATUS } from "../../../peripherals/deviceManager/constants";
import { DISCOVERY_REGEX } from "../../../peripherals/interfaces/bluetooth/bluetooth";
import { INTERFACE_TYPES, type InterfaceKey } from "../../../peripherals/interfaceTypes";
import { allInterfacesStatus } from "../../../peripherals/state/devices";
import { ZebraPrinterConstant } from "../../../peripherals/zebra/serials";
import { usb } from "../../../platform/usb";
import { DebugTextDrawer } from "../../components/DebugTextDrawer";
import { initialize, startDiscovery } from "../../state/devices";
import { DeviceManager } from "./DeviceManager";
import { DeviceModalContainer } from "./DeviceModalContainer";
import { type DeviceRowData, selectDeviceRows } from "./deviceRows";
import { InterfaceConfigContainer } from "./InterfaceConfigContainer";
import { useAddMockPrinter } from "./useAddMockPrinter";

const { BT, BLE, WIFI, USB } = INTERFACE_TYPES;

/** Starts by hand what the device manager does by itself. */
const DeviceManagerContainer = () => {
  const dispatch = useDispatch();
  const { showPortal } = usePromisePortal();
  const [selectedInterfaces, setSelectedInterfaces] = useState<readonly InterfaceKey[]>([BT, BLE, WIFI, USB]);
  // The row as it was when pressed, not a live view of the device. It also decides whether the
  // dialog exists: setting it to undefined unmounts the dialog.
  const [selectedDevice, setSelectedDevice] = useState<DeviceRowData>();
  const [isInterfaceConfigOpen, setIsInterfaceConfigOpen] = useState(false);
  const addMockPrinter = useAddMockPrinter();

  // A key that is put back goes to the end, so the list keeps the order of choosing. The updater
  // form works on the latest list, even when two presses come before the next render.
  const toggleInterface = (key: InterfaceKey) =>
    setSelectedInterfaces((keys) =>
      keys.includes(key) ? keys.filter((other) => other !== key) : [...keys, key],
    );
  const showPeripherals = async () => {
    // A failed call becomes undefined here, and the next line then leaves without opening a
    // drawer. An empty list is a different case: it does open one, with a sentence in place of the
    // entries.
    const found = await usb.getPeripherals().catch(() => undefined);
    if (!found) return;
    const text = found.length > 0 ? found : "Nothing is plugged in";
    showPortal(DebugTextDrawer, { title: "Native USB Peripherals", text });
  };
  const showSerialPrefixes = () => {
    const { ZEBRA_PRINTER_SERIAL_REGEX, ZEBRA_PRINTER_NAME_REGEX } = ZebraPrinterConstant;
    // The template strings turn a regular expression into its written form, with slashes and
    // flags, as in /^ab/i.
    const text = [
      `Zebra Serial: ${ZEBRA_PRINTER_SERIAL_REGEX}\n`,
      `Zebra Name: ${ZEBRA_PRINTER_NAME_REGEX}\n`,
      `Discovery: ${DISCOVERY_REGEX}\n`,
    ];
    showPortal(DebugTextDrawer, { title: "Serial Prefixes", text });
  };
  // Three useSelector calls stand among the props below. They are hooks, so an early return above
  // this line or a condition around DeviceManager would change their order between renders and
  // break React's rules.
  return (
    <>
      <DeviceManager
        isInitialized={useSelector(({ deviceManager }: State) => deviceManager.status === STATUS.WAITING)}
        devices={useSelector(selectDeviceRows)}
        interfaceStatuses={useSelector(allInterfacesStatus)}
        selectedInterfaces={selectedInterfaces}
        onToggleInterface={toggleInterface}
        onInit={() => dispatch(initialize(selectedInterfaces))}
        onStartDiscovery={() => dispatch(startDiscovery(selectedInterfaces))}
        onDevicePress={setSelectedDevice}
        onInterfaceConfig={() => setIsInterfaceConfigOpen(true)}
        onAddMockPrinter={() => void addMockPrinter()}
        getPeripherals={usb.isSupported ? () => void showPeripherals() : undefined}
        viewSerialPrefixes={showSerialPrefixes}
      />
      {selectedDevice && (
        <DeviceModalContainer
          device={selectedDevice}
          interfaces={selectedInterfaces}
          onClose={() => setSelectedDevice(undefined)}
        />
      )}
      <InterfaceConfigContainer
        isOpen={isInterfaceConfigOpen}
        onClose={() => setIsInterfaceConfigOpen(false)}
      />
    </>
  );
};

export default DeviceManagerContainer;
