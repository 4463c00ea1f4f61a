/*
 * Runs a printer search for as long as the step is mounted and offers the new Zebra printers among
 * the known devices. Choosing one and continuing leads to the choice of a connection, while a
 * printer newly plugged in by USB skips that and goes straight to the calibration. Both ways put
 * the printer into the wizard's setup for the later steps. The search by address is a separate way
 * out that needs no selection.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button, ListItem, Text } from "../../../components";
import { FindDevices } from "../../../components/FindDevices";
import { t } from "../../../core/translator";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { INTERFACE_TYPES, type InterfaceKey } from "../../../peripherals/interfaceTypes";
import { isZebra, selectZebraPrinters } from "../../../peripherals/state/configuredPrinters";
import { allDevices } from "../../../peripherals/state/devices";
import { startPrinterDiscovery, stopPrinterDiscovery } from "../../../peripherals/state/printers";
import { useHistory } from "../../../router";
import { nameOf } from "../../nameOf";
import { getStepPath, WIZARD_PATHS } from "./paths";
import { PrinterList, PrinterListItem } from "./PrinterList";
import { usePrinterSetupWizard } from "./PrinterSetupContext";
import { WizardStep } from "./WizardStep";

/**
 * A device without interfaces is left out because the step that asks for the connection would have
 * nothing to offer for it.
 */
const isNew = (device: PrinterDevice): boolean =>
  isZebra(device) && !device.configuredPrinter && device.interfaces.length > 0;

const INTERFACE_LABELS: Readonly<Record<InterfaceKey, string>> = {
  USB: "USB",
  WiFi: "Wi-Fi",
  BT: "Bluetooth",
  BLE: "Bluetooth",
};

/**
 * Goes on to the choice of labels when a printer is plugged in: it is added by itself, and so never appears in the
 * list.
 */
const useSelfAddedPrinter = (goOn: (printer: PrinterDevice) => void): void => {
  const atCables = useSelector(selectZebraPrinters).filter(({ interfaces }) =>
    interfaces.includes(INTERFACE_TYPES.USB),
  );
  // Taken once at the first render, so printers already at a cable don't count as added. With "a"
  // known, a later list of "a" and "b" makes "b" the added one.
  const [known] = useState(() => atCables.map(({ id }) => id));
  const added = atCables.find(({ id }) => !known.includes(id));
  const follow = useEffectEvent(() => {
    if (added) goOn(added);
  });
  // Depends on the id and not on the object, since a new object for the same printer would
  // otherwise push the next step again.
  useEffect(() => follow(), [added?.id]);
};

/** Lists the printers nearby that were not added yet. */
export const PrinterDiscovery = () => {
  const dispatch = useDispatch();
  const history = useHistory();
  const { setup, change } = usePrinterSetupWizard();
  const printers = Object.values(useSelector(allDevices)).filter(isNew);
  const [isMissing, setIsMissing] = useState(false);
  const selectedId = setup.selectedPrinter?.id;
  useEffect(() => {
    dispatch(startPrinterDiscovery());
    // Ends the search together with the step, whichever way people leave it.
    return () => void dispatch(stopPrinterDiscovery());
  }, [dispatch]);
  useSelfAddedPrinter((printer) => {
    change({ selectedPrinter: printer });
    history.push(getStepPath("PRINTER_CALIBRATION", printer.id));
  });
  const goOn = () => {
    // isMissing is not reset afterwards. The hint also requires an empty selection, so it goes
    // away once a printer is chosen and returns if that choice is undone.
    if (selectedId === undefined) setIsMissing(true);
    else history.push(getStepPath("INTERFACES_SELECTOR", selectedId));
  };
  return (
    <WizardStep
      left="close"
      title={t("Looking for nearby printers")}
      description={t("Select a printer to add from the list below.")}
      footer={<Button onPress={goOn}>{t("Continue")}</Button>}
    >
      <PrinterList
        title={t("Printers")}
        isLoading
        hint={isMissing && selectedId === undefined ? t("Select a printer first.") : null}
      >
        {printers.length === 0 && (
          <Text>
            {t(
              "Turn the printer on and bring it near this device. It can take a minute until it shows up here.",
            )}
          </Text>
        )}
        {printers.map((printer) => (
          <PrinterListItem
            key={printer.id}
            title={nameOf(printer)}
            subtitle={printer.interfaces.map((key) => INTERFACE_LABELS[key]).join(", ")}
            iconName="printer-pos"
            isSelected={printer.id === selectedId}
            onPress={() => change({ selectedPrinter: printer.id === selectedId ? undefined : printer })}
          />
        ))}
      </PrinterList>
      <FindDevices kind="printer" />
      <ListItem
        title={t("Find using IP address")}
        onPress={() => history.push(WIZARD_PATHS.MANUAL_DISCOVERY_FORM)}
      />
    </WizardStep>
  );
};
