/*
 * Finds a printer by a typed address in two steps. The form checks the entries, dispatches the
 * search and opens the second step, which follows the search through the store and either takes
 * the printer on to its calibration or explains what went wrong. The typed text lives in the
 * wizard's setup and not in the form, so it survives the change of steps.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { useDispatch, useSelector, useStore } from "react-redux";
import { Button, TextInput } from "../../../components";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import type { DiscoveryByIpStatus } from "../../../peripherals/printers/constants";
import { isZebra } from "../../../peripherals/state/configuredPrinters";
import { allDevices } from "../../../peripherals/state/devices";
import { startDiscoveryByIp } from "../../../peripherals/state/printers";
import { choosePrinter } from "../../../peripherals/state/printerSetup";
import { useHistory } from "../../../router";
import {
  ipAddressSoftValidator,
  ipAddressValidator,
  withoutLeadingZeros,
  withPoints,
} from "../../ipAddresses";
import { portSoftValidator, portValidator } from "../../ports";
import { ConnectionPicture } from "./ConnectionPicture";
import { getStepPath, WIZARD_PATHS } from "./paths";
import { usePrinterSetupWizard } from "./PrinterSetupContext";
import { WizardStep } from "./WizardStep";

/** Asks for the address of a printer that searches don't find. */
export const ManualDiscoveryForm = () => {
  const dispatch = useDispatch();
  const history = useHistory();
  const { setup, change } = usePrinterSetupWizard();
  const { ipAddress, port } = setup;
  const [isChecked, setIsChecked] = useState(false);
  const address = withoutLeadingZeros(ipAddress);
  const hasAddress = ipAddressValidator(ipAddress);
  // The port is optional, so an empty field counts as valid.
  const hasPort = port === "" || portValidator(port);
  const search = () => {
    // Set before the check, so that a refused search shows its errors. From then on they follow
    // the typing, because hasAddress and hasPort are worked out anew at each render.
    setIsChecked(true);
    if (!hasAddress || !hasPort) return;
    // An empty port adds no key at all, since spreading an empty string yields nothing; "9100"
    // becomes the number 9100.
    dispatch(startDiscoveryByIp({ ipAddress: address, ...(port && { port: Number(port) }) }));
    history.push(WIZARD_PATHS.MANUAL_DISCOVERY_CONNECTION);
  };
  return (
    <WizardStep
      left="back"
      title={t("Find using IP address")}
      description={t("The printer prints its address when you hold its feed and cancel buttons together.")}
      footer={<Button onPress={search}>{t("Continue")}</Button>}
    >
      <TextInput
        label={t("IP Address")}
        value={ipAddress}
        onChangeText={(text) => {
          const typed = withPoints(text);
          // Text that the soft check refuses is not stored, so the controlled field stays at its
          // last accepted value.
          if (ipAddressSoftValidator(typed)) change({ ipAddress: typed });
        }}
        inputMode="decimal"
        placeholder="192.168.1.20"
        error={
          isChecked && !hasAddress
            ? t("An address has four numbers up to 255, with points between them.")
            : null
        }
      />
      <TextInput
        label={t("Port")}
        value={port}
        onChangeText={(text) => portSoftValidator(text.trim()) && change({ port: text.trim() })}
        inputMode="numeric"
        placeholder="9100"
        error={isChecked && !hasPort ? t("A port is a number from 1 to 65535.") : null}
      />
    </WizardStep>
  );
};

const getFailure = (status: DiscoveryByIpStatus): string => {
  switch (status) {
    case "NOT_FOUND":
      return t("No printer answers at this address. Check the address, and that the printer is on.");
    case "INFORMATION_FETCH_FAILED":
      return t("Something answers at this address, but it does not say which printer it is.");
    // A search that worked still ends up here if takePrinter finds no printer without a
    // configuration at the address.
    case "DONE":
    case "NOT_UPDATED":
      return t("This printer is set up already.");
    default:
      return t("The search did not work. Check that this device is on Wi-Fi.");
  }
};

const FOUND: readonly DiscoveryByIpStatus[] = ["DONE", "NOT_UPDATED"];

export const ManualDiscoveryConnection = () => {
  const dispatch = useDispatch();
  const history = useHistory();
  const store = useStore<State>();
  const { setup, change } = usePrinterSetupWizard();
  // Has to be cleaned in the same way as the address given to startDiscoveryByIp, since
  // takePrinter looks for a device with exactly this text.
  const address = withoutLeadingZeros(setup.ipAddress);
  const isSearching = useSelector(({ printers }: State) => printers.manualPrinterDiscoveryInProgress);
  const status = useSelector(({ printers }: State) => printers.discoveryByIpStatus);
  const isFound = !isSearching && FOUND.includes(status);
  // An effect event sees the present address and callbacks without making the effect below depend
  // on them. It reads the store at that moment, so changes to other devices don't render this step
  // again.
  const takePrinter = useEffectEvent(() => {
    const printer = Object.values(allDevices(store.getState())).find(
      (device) => device.ipAddress === address && isZebra(device) && !device.configuredPrinter,
    );
    if (!printer) return;
    change({ selectedPrinter: printer, isShared: true });
    dispatch(choosePrinter(printer.id));
    // Replaces this step, so that going back from the calibration doesn't lead to a finished
    // search, which could send people forward again.
    history.replace(getStepPath("PRINTER_CALIBRATION", printer.id));
  });
  useEffect(() => {
    if (isFound) takePrinter();
  }, [isFound]);
  return (
    <WizardStep
      left="close"
      title={
        isSearching ? t("Looking for the printer at %{address}", { address }) : t("No new printer there")
      }
      description={isSearching ? undefined : getFailure(status)}
      footer={
        !isSearching && (
          <Button outlined onPress={history.goBack}>
            {t("Change the address")}
          </Button>
        )
      }
    >
      {isSearching && <ConnectionPicture way="wifi" isConnected={false} />}
    </WizardStep>
  );
};
