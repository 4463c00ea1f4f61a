/*
 * Follows the connections of a printer during its set-up and decides when people can go on.
 * `useConnections` merges the set-up state in the store with the present connection state into two
 * lists, and the buttons and links of the page depend on these. When the Wi-Fi set-up ends without
 * a network, the page opens the Wi-Fi dialog by itself; a retry can open it too. Going on leads to
 * the naming page, with a question first if no recommended connection works and Wi-Fi was left
 * out.
 */
import { useEffect, useEffectEvent, useRef } from "react";
import { StyleSheet, View } from "react-native";
import { shallowEqual, useDispatch, useSelector } from "react-redux";
import { Button, Text, usePromisePortal } from "../../components";
import { Page } from "../../components/Page";
import { NETWORK_STATUS } from "../../core/constants";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { type InterfaceKey, type InterfaceType, InterfaceTypes } from "../../peripherals/interfaceTypes";
import { CONNECTION_STATUS, type SetupStatus } from "../../peripherals/printers/connectionStatus";
import { selectPrinterConnectionStatus } from "../../peripherals/state/printerConnections";
import {
  connectToAll,
  notAvailable,
  retryPrinter,
  setWifiConfigAttempted,
  skipped,
  testPrint,
} from "../../peripherals/state/printerSetup";
import { useHistory } from "../../router";
import { selectBlePrintingEnabled } from "../../state/settings/selectors";
import { selectConnectivityStatus } from "../../state/syncInfo";
import { type Connection, Connections } from "../components/connections/Connections";
import { PrinterWifiConfig } from "../components/connections/PrinterWifiConfig";
import {
  BluetoothResetModal,
  confirmBluetoothOnly,
  ResetFailedModal,
  WifiMessage,
} from "../components/connections/SetupModals";
import { TroubleshootingLink } from "../components/TroubleshootingLink";
import {
  type AnyConnectionStatus,
  backupConnectionDefs,
  connectionDefs,
  isBusy,
  type ConnectionDef,
  recommendedConnectionDefs,
} from "../connectionTexts";
import { ROUTES } from "../routes";

/** States in which the printer has no network, or an unknown one, and needs to be given one. */
const NEEDS_NETWORK: readonly (SetupStatus | undefined)[] = ["NOT_FOUND", "SKIPPED", "NOT_DISCOVERED"];

/** The state of an interface: that of the set-up if there is one, or else that of the connection. */
const getInterfaceStatus = (
  setup: SetupStatus | undefined,
  present: AnyConnectionStatus | undefined,
): AnyConnectionStatus | undefined => (setup && setup in CONNECTION_STATUS && present ? present : setup);

/**
 * Gives the recommended and the backup connections with their states, and besides them the Wi-Fi
 * state of the set-up as it is stored, without the changes that `adapt` makes.
 */
const useConnections = (printerId: string) => {
  const setup = useSelector(({ printerSetup }: State) => printerSetup.interfaces);
  // `shallowEqual` compares the states one by one, so a new object with the same content doesn't
  // render the page again.
  const present = useSelector(
    (state: State) => selectPrinterConnectionStatus(state, printerId),
    shallowEqual,
  );
  const isOnWifi = useSelector(selectConnectivityStatus) === NETWORK_STATUS.WIFI;
  const hasBle = useSelector(selectBlePrintingEnabled);
  const adapt = (def: ConnectionDef): Connection => {
    const { key } = def;
    // Without Wi-Fi on this device the entry reads "NOT_AVAILABLE", whatever the set-up says. Even
    // a "CONNECTED" there then doesn't count towards going on.
    if (key === InterfaceTypes.Wifi && !isOnWifi) return { ...def, status: "NOT_AVAILABLE" };
    // The present state replaces that of the set-up only if the latter is one of
    // `CONNECTION_STATUS`. States outside it, and a missing one, are passed on as they are.
    return { ...def, status: getInterfaceStatus(setup[key]?.status, present?.[key as InterfaceKey]) };
  };
  // BLE is listed only while its setting is on, so a BLE connection can't enable the buttons
  // otherwise.
  return {
    recommended: recommendedConnectionDefs.map(adapt),
    backup: [...backupConnectionDefs, ...(hasBle ? [connectionDefs.BLE] : [])].map(adapt),
    wifiSetupStatus: setup.WiFi?.status,
  };
};

const isConnected = ({ status }: Connection): boolean => status === "CONNECTED";

/** Shows the progress of the connections to a printer that is being added. */
export const ConnectPrinter = ({ printer: { id: printerId } }: { readonly printer: PrinterDevice }) => {
  const dispatch = useDispatch();
  const history = useHistory();
  const { showPortal, showPortalAsync } = usePromisePortal();
  const { selectedPrinterSerial, isResetInProgress, pairInProgress, wifiConfigAttempted } = useSelector(
    ({ printerSetup }: State) => printerSetup,
  );
  const { recommended, backup, wifiSetupStatus } = useConnections(printerId);
  const connections = [...recommended, ...backup];
  const isSomeConnected = connections.some(isConnected);
  // A failure counts only when nothing is connected and nothing is busy any more. With one
  // interface "FAILED" and another still busy, the link to the failure page stays hidden.
  const hasFailed =
    !isSomeConnected &&
    connections.some(({ status }) => status === "FAILED") &&
    !connections.some(({ status }) => isBusy(status));

  // Asks for the network of the printer. If the dialog is completed, nothing more happens here. If
  // it is cancelled, Wi-Fi is marked as skipped and Ethernet as not available before the
  // connections are started again.
  const configureWifi = async () => {
    const { cancelled } = await showPortalAsync(PrinterWifiConfig, { deviceId: printerId });
    if (!cancelled) return;
    dispatch(skipped(InterfaceTypes.Wifi));
    dispatch(notAvailable(InterfaceTypes.Ethernet));
    dispatch(connectToAll(printerId));
  };
  // Holds the Wi-Fi state of the previous run of the effect. It starts with the current state, so
  // opening the page in a state such as "NOT_FOUND" doesn't bring up the dialog.
  const lastWifiStatus = useRef(wifiSetupStatus);
  const followWifi = useEffectEvent((status: typeof wifiSetupStatus) => {
    // Only the step from "CONNECTING" opens the dialog. A change from "NOT_FOUND" to "SKIPPED",
    // for example, doesn't, so cancelling it doesn't open it again at once.
    if (lastWifiStatus.current === "CONNECTING" && NEEDS_NETWORK.includes(status)) void configureWifi();
    lastWifiStatus.current = status;
  });
  // `followWifi` is an effect event: it sees the values of the latest render without being a
  // dependency, so the effect runs again only when the state changes.
  useEffect(() => followWifi(wifiSetupStatus), [wifiSetupStatus]);

  // Three ways to retry: a Bluetooth connection that isn't "NOT_PAIRED" gets the reset dialog,
  // Wi-Fi without a network gets the Wi-Fi dialog, and the rest is retried for that one interface.
  const retry = (key: InterfaceType) => {
    const isPaired = backup.find((connection) => connection.key === key)?.status !== "NOT_PAIRED";
    if (key === InterfaceTypes.Bluetooth && isPaired) showPortal(BluetoothResetModal, { printerId });
    else if (key === InterfaceTypes.Wifi && NEEDS_NETWORK.includes(wifiSetupStatus)) void configureWifi();
    else dispatch(retryPrinter(printerId, [key]));
  };
  const goOn = async () => {
    // This is the adapted state, so a device that isn't on Wi-Fi gives "NOT_AVAILABLE" here.
    const wifi = recommended.find(({ key }) => key === InterfaceTypes.Wifi)?.status;
    const hasOnlyBluetooth =
      !recommended.some(isConnected) && (wifi === "SKIPPED" || wifi === "NOT_AVAILABLE");
    dispatch(setWifiConfigAttempted(false));
    // `wifiConfigAttempted` still has the value from the last render, although the flag was just
    // cleared in the store. With only a backup connected, Wi-Fi "SKIPPED" and no attempt made, the
    // question is asked, and declining it keeps people on this page.
    const mayBeImproved = hasOnlyBluetooth && !wifiConfigAttempted;
    if (mayBeImproved && !(await confirmBluetoothOnly())) return;
    history.push(ROUTES.NAME);
  };
  return (
    <Page title={`${t("Connection in Progress")} (${selectedPrinterSerial})`} parent={ROUTES.ROOT}>
      <Connections
        recommendedConnections={recommended}
        backupConnections={backup}
        isResetInProgress={isResetInProgress}
        onRetry={retry}
      />
      {pairInProgress && (
        <Text role="status" style={styles.hint}>
          {t("Some accessories can take up to 5 minutes to be discovered.")}
        </Text>
      )}
      {!isSomeConnected && <TroubleshootingLink text={t("Need help with connections ?")} />}
      <View style={styles.footer}>
        {hasFailed && (
          <Button asLink onPress={() => history.push(ROUTES.FAILURE)}>
            {t("It does not connect")}
          </Button>
        )}
        <Button outlined disabled={!isSomeConnected} onPress={() => dispatch(testPrint(printerId))}>
          {t("Test Print")}
        </Button>
        <Button disabled={!isSomeConnected} onPress={() => void goOn()}>
          {t("Continue")}
        </Button>
      </View>
      <ResetFailedModal />
      <WifiMessage configureWifi={() => void configureWifi()} />
    </Page>
  );
};

const styles = StyleSheet.create({
  hint: { padding: 16 },
  footer: { flexDirection: "row", flexWrap: "wrap", justifyContent: "flex-end", gap: 16, padding: 16 },
});
