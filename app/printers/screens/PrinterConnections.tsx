/*
 * Shows how a printer's interfaces are doing and lets the user retry each of them. The statuses
 * come from the store and are laid over the fixed lists of recommended and backup connections. Two
 * effects also write to the store: one corrects a stale error status on mount, the other clears
 * finished attempts whenever the set of connected interfaces changes.
 */
import { useEffect, useEffectEvent } from "react";
import { shallowEqual, useDispatch, useSelector } from "react-redux";
import { usePromisePortal } from "../../components";
import { Page } from "../../components/Page";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { type InterfaceKey, type InterfaceType, InterfaceTypes } from "../../peripherals/interfaceTypes";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { updateDevice } from "../../peripherals/state/deviceManager";
import { selectPrinterConnectionStatus } from "../../peripherals/state/printerConnections";
import { connectFinished, retryPrinter } from "../../peripherals/state/printerSetup";
import { type Connection, Connections } from "../components/connections/Connections";
import { PrinterWifiConfig } from "../components/connections/PrinterWifiConfig";
import { TroubleshootingLink } from "../components/TroubleshootingLink";
import { backupConnectionDefs, type ConnectionDef, recommendedConnectionDefs } from "../connectionTexts";
import { ROUTES } from "../routes";

/** The interfaces of a printer, with their present state. */
export const PrinterConnections = ({
  printer: { id, printerStatus, connected },
}: {
  readonly printer: PrinterDevice;
}) => {
  const dispatch = useDispatch();
  const { showPortal } = usePromisePortal();
  // Compared field by field, so a new object with the same statuses does not render the page
  // again.
  const statuses = useSelector((state: State) => selectPrinterConnectionStatus(state, id), shallowEqual);
  // One connected interface is enough. While the store has no statuses for this printer, the
  // result is false.
  const isConnected = Object.values(statuses ?? {}).includes("CONNECTED");
  // Asks for the status of a printer that was just plugged in.
  const correctStatus = useEffectEvent(() => {
    // Only a connection error is replaced. Any other status stays, since a working connection says
    // nothing against it.
    if (isConnected && printerStatus === PrinterStatus.CONNECTION_ERROR)
      dispatch(updateDevice(id, { printerStatus: PrinterStatus.READY }));
  });
  // The empty list makes this run on mount, not on later status changes.
  useEffect(() => correctStatus(), []);
  // Clears the result of the last attempt once the printer answers on that interface.
  const answering = connected.join();
  const forgetTries = useEffectEvent(() => {
    for (const key of connected) dispatch(connectFinished(key));
  });
  useEffect(() => forgetTries(), [answering]);

  // An interface without a status in the store is shown as not available.
  const adapt = (def: ConnectionDef): Connection => ({
    ...def,
    status: statuses?.[def.key as InterfaceKey] ?? "NOT_AVAILABLE",
  });
  // Wi-Fi opens a form for its settings instead of trying again at once. For the others only the
  // pressed interface is retried.
  const retry = (key: InterfaceType) => {
    if (key === InterfaceTypes.Wifi) showPortal(PrinterWifiConfig, { deviceId: id });
    else dispatch(retryPrinter(id, [key]));
  };
  return (
    <Page title={t("Connections")} parent={`${ROUTES.PRINTERPAGE}/${id}`}>
      <Connections
        recommendedConnections={recommendedConnectionDefs.map(adapt)}
        backupConnections={backupConnectionDefs.map(adapt)}
        onRetry={retry}
      />
      {!isConnected && <TroubleshootingLink text={t("Need help with connections ?")} />}
    </Page>
  );
};
