/*
 * Turns the interfaces of the chosen printer into a list of connections and starts the one people
 * pick. Each entry carries the step that follows and, if connecting can begin at once, the
 * interface for it. Going on clears earlier errors, records the printer, starts to connect where
 * there is an interface and then opens that step. The list is built anew at each render, so it
 * follows the printer's interfaces in the store.
 */
import { useDispatch, useSelector } from "react-redux";
import { Button, type IconName } from "../../../components";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { INTERFACE_TYPES, type InterfaceKey } from "../../../peripherals/interfaceTypes";
import { deviceById } from "../../../peripherals/state/devices";
import { choosePrinter, connectByIfaces, connectStarted } from "../../../peripherals/state/printerSetup";
import { useHistory, useParams } from "../../../router";
import { selectBlePrintingEnabled } from "../../../state/settings/selectors";
import { getBluetoothKey } from "./bluetoothKey";
import { getStepPath, type WIZARD_PATHS } from "./paths";
import { PrinterList, PrinterListItem } from "./PrinterList";
import { usePrinterSetupWizard } from "./PrinterSetupContext";
import { WizardStep } from "./WizardStep";

const { USB, WIFI, BT, BLE } = INTERFACE_TYPES;

interface Way {
  readonly next: keyof typeof WIZARD_PATHS;
  /** The interface to connect over. Missing for Wi-Fi if the printer first needs the name of a network. */
  readonly key?: InterfaceKey;
  readonly title: string;
  readonly details: string;
  readonly icon: IconName;
}

/** The possible connections, the best one first. */
const getWays = (interfaces: readonly InterfaceKey[], printsOverBle: boolean): readonly Way[] => {
  const has = (key: InterfaceKey) => interfaces.includes(key);
  // The order of the pushes is the order on the screen, and the first entry is the default. A
  // printer with only USB gets the cable first and then the Wi-Fi set-up.
  const ways: Way[] = [];
  if (has(WIFI))
    ways.push({
      next: "PRINTER_CALIBRATION",
      key: WIFI,
      title: t("Wi-Fi, as it is now"),
      details: t("The printer is in this network already."),
      icon: "wifi",
    });
  if (has(USB))
    ways.push({
      next: "PRINTER_CALIBRATION",
      key: USB,
      title: t("USB cable"),
      details: t("The printer is plugged into this device."),
      icon: "usb",
    });
  // Needs an interface besides Wi-Fi, so a printer that has Wi-Fi alone gets just the first entry.
  if ([USB, BLE, BT].some(has))
    ways.push({
      next: "WIFI_SETUP",
      title: has(WIFI) ? t("Another Wi-Fi network") : t("Wi-Fi"),
      details: t("The most reliable way. You need the password of the network."),
      icon: "wifi",
    });
  const bluetooth = getBluetoothKey();
  // The setting matters only where the key is BLE; with another key the entry appears whatever the
  // setting says.
  if (has(bluetooth) && (printsOverBle || bluetooth !== BLE))
    ways.push({
      next: "BLUETOOTH_CONNECT",
      key: bluetooth,
      title: t("Bluetooth"),
      details: t("Only this device can print there."),
      icon: "bluetooth",
    });
  return ways;
};

/** Asks how this device is to reach the printer. */
export const PrinterInterfacesSelector = () => {
  const { printerId = "" } = useParams<"printerId">();
  const dispatch = useDispatch();
  const history = useHistory();
  const { setup, change } = usePrinterSetupWizard();
  const printer = useSelector((state: State) => deviceById(state, printerId));
  const ways = getWays(printer?.interfaces ?? [], useSelector(selectBlePrintingEnabled));
  // Entries are matched by title, so titles must differ within a list. If nothing is chosen or the
  // chosen entry is gone, the first one counts. A stored "Wi-Fi" stops matching once the printer
  // reports that interface, for example, since the entry is then called "Another Wi-Fi network".
  const way = ways.find(({ title }) => title === setup.way) ?? ways[0];
  const goOn = ({ next, key }: Way) => {
    // Old errors go before a new attempt; bluetoothError, for one, would otherwise still stand
    // above the list when people come back.
    change({ isShared: next !== "BLUETOOTH_CONNECT", bluetoothError: undefined, wifiError: undefined });
    dispatch(choosePrinter(printerId));
    if (key) {
      // Clears the result of the last attempt, which the next step would take for that of this one.
      dispatch(connectStarted(key));
      dispatch(connectByIfaces(printerId, [key]));
    }
    history.push(getStepPath(next, printerId));
  };
  return (
    <WizardStep
      left="back"
      title={t("How do you want to connect the printer?")}
      footer={
        <Button disabled={!way} onPress={() => way && goOn(way)}>
          {t("Continue")}
        </Button>
      }
    >
      <PrinterList
        title={t("Connections")}
        hint={
          way
            ? setup.bluetoothError
            : t("The printer does not answer any more. Turn it on, go back and select it again.")
        }
      >
        {ways.map(({ title, details, icon }) => (
          <PrinterListItem
            key={title}
            title={title}
            subtitle={details}
            iconName={icon}
            isSelected={title === way?.title}
            onPress={() => change({ way: title })}
          />
        ))}
      </PrinterList>
    </WizardStep>
  );
};
