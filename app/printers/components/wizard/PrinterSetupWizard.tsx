/*
 * Hosts the steps of the printer set-up, picks the one to show by the current path and holds the
 * entries they share. The steps read and change these through the context, so typed text is not
 * lost when one step takes the place of another. The wizard also reports unsaved entries, empties
 * the password when the person changes, and ends the set-up when it is unmounted.
 */
import { useEffect, useMemo, useState } from "react";
import { useForgetAtPersonChange } from "../../../auth/useForgetAtPersonChange";
import { StoreModules } from "../../../components/StoreModules";
import { useUnsaved } from "../../../components/useUnsaved";
import { PrinterSetupModule } from "../../../printing/state/PrinterSetupModule";
import { type RouteEntry, Routes, useHistory, useMatch } from "../../../router";
import { useEndOfSetup } from "../../useEndOfSetup";
import { BluetoothConnection } from "./BluetoothConnection";
import { Calibration } from "./Calibration";
import { CalibrationTransition } from "./CalibrationTransition";
import { ManualDiscoveryConnection, ManualDiscoveryForm } from "./ManualDiscovery";
import { WIZARD_PATHS } from "./paths";
import { PrinterDiscovery } from "./PrinterDiscovery";
import { PrinterInterfacesSelector } from "./PrinterInterfacesSelector";
import { EMPTY_SETUP, type PrinterSetup, PrinterSetupContext } from "./PrinterSetupContext";
import { WifiConnection } from "./WifiConnection";
import { WifiSetup } from "./WifiSetup";

const STEPS: readonly RouteEntry[] = [
  { path: WIZARD_PATHS.PRINTER_DISCOVERY, exact: true, component: PrinterDiscovery },
  { path: WIZARD_PATHS.MANUAL_DISCOVERY_FORM, component: ManualDiscoveryForm },
  { path: WIZARD_PATHS.MANUAL_DISCOVERY_CONNECTION, component: ManualDiscoveryConnection },
  { path: WIZARD_PATHS.INTERFACES_SELECTOR, exact: true, component: PrinterInterfacesSelector },
  { path: WIZARD_PATHS.WIFI_SETUP, exact: true, component: WifiSetup },
  { path: WIZARD_PATHS.WIFI_CONNECT, exact: true, component: WifiConnection },
  { path: WIZARD_PATHS.BLUETOOTH_CONNECT, exact: true, component: BluetoothConnection },
  { path: WIZARD_PATHS.PRINTER_CALIBRATION, exact: true, component: Calibration },
  { path: WIZARD_PATHS.CALIBRATION_TRANSITION, exact: true, component: CalibrationTransition },
];

const ToFirstStep = () => {
  const history = useHistory();
  // Replaces the path instead of pushing, since going back would otherwise reach the unmatched
  // path again and bounce forward.
  useEffect(() => history.replace(WIZARD_PATHS.PRINTER_DISCOVERY), [history]);
  return null;
};

/**
 * Looks at typed text only, so a chosen printer or connection alone does not count as unsaved.
 */
const hasTyped = ({ wifiName, wifiPassword, ipAddress, port, customSize }: PrinterSetup): boolean =>
  [wifiName, wifiPassword, ipAddress, port, customSize].some((text) => text !== "");

/**
 * Kept outside the component so that StoreModules gets the same array at each render.
 */
const MODULES = [PrinterSetupModule];

/** Leads people through the set-up of a new printer. */
export const PrinterSetupWizard = ({ close }: { readonly close: () => void }) => {
  const endSetup = useEndOfSetup();
  const [setup, setSetup] = useState(EMPTY_SETUP);
  const isSaved = useMatch({ path: WIZARD_PATHS.CALIBRATION_TRANSITION }) !== null;
  useUnsaved(!isSaved && hasTyped(setup));
  const wizard = useMemo(
    () => ({
      setup,
      // Merges into the present state, so two changes in a row both take effect. A key given as
      // undefined overwrites the old value, which is how a step clears an error.
      change: (changes: Partial<typeof setup>) => setSetup((present) => ({ ...present, ...changes })),
      close,
    }),
    [setup, close],
  );
  useForgetAtPersonChange(() => wizard.change({ wifiPassword: "" }));
  // Returned as the cleanup, endSetup runs at unmount. It would also run whenever its identity
  // changed, so useEndOfSetup has to return a stable function.
  useEffect(() => endSetup, [endSetup]);
  return (
    <StoreModules modules={MODULES}>
      <PrinterSetupContext value={wizard}>
        <Routes routes={STEPS} fallback={<ToFirstStep />} />
      </PrinterSetupContext>
    </StoreModules>
  );
};
