/*
 * Draws one printer of a list: its state on the left, its name and remarks in the middle, the
 * interfaces on which it was found on the right. Whether the printer is set up decides nearly
 * everything, from the left icon and the title to what a press does. The interface icons read
 * their statuses from the store by the printer's id, while the rest comes from the printer passed
 * in.
 */
import { StyleSheet, View } from "react-native";
import { shallowEqual, useDispatch, useSelector } from "react-redux";
import { Icon, IconButton, ListItem, useAppTheme, usePromisePortal } from "../../components";
import type { State } from "../../core/store/state";
import { getDelimitedList } from "../../core/text/text";
import { t } from "../../core/translator";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { INTERFACE_TYPES, PRINTABLE_INTERFACE_NAMES } from "../../peripherals/interfaceTypes";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { selectPrinterConnectionStatus } from "../../peripherals/state/printerConnections";
import { start } from "../../peripherals/state/printerSetup";
import { useHistory } from "../../router";
import { selectBlePrintingEnabled } from "../../state/settings/selectors";
import { type AnyConnectionStatus, connectionDefs, getConnectionText } from "../connectionTexts";
import { explainPrinterStatus } from "../explainPrinterStatus";
import { nameOf } from "../nameOf";
import { ROUTES } from "../routes";
import { getStatusSummary } from "../statusTexts";
import { PrinterStatusIcon } from "./status/PrinterStatusIcon";

/**
 * With one of these statuses an interface gets no icon at all, not even a pale one.
 */
const OUT_OF_SIGHT: readonly AnyConnectionStatus[] = ["NOT_AVAILABLE", "NOT_SUPPORTED", "NOT_DISCOVERED"];

/** An icon for each interface on which the printer was found. Those on which it prints are dark. */
const InterfaceIcons = ({ id }: { readonly id: string }) => {
  const { colors } = useAppTheme();
  const hasBle = useSelector(selectBlePrintingEnabled);
  // The comparison is by entries, so a new object with the same statuses doesn't draw the icons
  // again.
  const statuses = useSelector((state: State) => selectPrinterConnectionStatus(state, id), shallowEqual);
  return PRINTABLE_INTERFACE_NAMES.map((key) => {
    const status = statuses?.[key];
    // An interface without a status is skipped like one out of sight. Bluetooth is also hidden
    // while printing over it is switched off, even if its status is CONNECTED.
    if (!status || OUT_OF_SIGHT.includes(status) || (key === INTERFACE_TYPES.BLE && !hasBle)) return null;
    const { icon, name } = connectionDefs[key];
    return (
      <Icon
        key={key}
        name={icon}
        color={status === "CONNECTED" ? colors.text : colors.gray300}
        accessibilityLabel={`${name}: ${getConnectionText(status)}`}
      />
    );
  });
};

/** A printer that is set up leads to its page; another one is set up. */
export const PrinterRow = ({ printer }: { readonly printer: PrinterDevice }) => {
  const { id, serial, name, configuredPrinter: isConfigured = false, configuration } = printer;
  // A printer that has reported nothing counts as UNKNOWN, so the icon and the texts below have a
  // status to work with.
  const { printerStatus = PrinterStatus.UNKNOWN } = printer;
  const { colors } = useAppTheme();
  const history = useHistory();
  const dispatch = useDispatch();
  const { showPortalAsync } = usePromisePortal();
  // The set-up is started with the serial, or the name where there is no serial, or an empty text
  // where there is neither.
  const open = () => {
    if (isConfigured) history.push(`${ROUTES.PRINTERPAGE}/${id}`);
    else dispatch(start(id, serial || name || ""));
  };
  // The remarks keep this order. A printer that is set up, ready and not shared gives an empty
  // list; one that is set up, not ready and shared gives its status summary and then "Shared". The
  // status of a printer that isn't set up is left out, as "Not connected" stands in its place.
  const description = [
    ...(isConfigured ? [] : [t("Not connected")]),
    ...(isConfigured && printerStatus !== PrinterStatus.READY ? [getStatusSummary(printerStatus)] : []),
    ...(configuration?.isShared ? [t("Shared")] : []),
  ];
  return (
    <View style={styles.row}>
      {isConfigured ? (
        <IconButton
          icon={<PrinterStatusIcon printerStatus={printerStatus} />}
          accessibilityLabel={`${getStatusSummary(printerStatus)}: ${nameOf(printer)}`}
          onPress={() => void explainPrinterStatus(showPortalAsync, printerStatus, printer)}
        />
      ) : (
        <View style={styles.icon}>
          <Icon name="plus-circle" color={colors.gray400} />
        </View>
      )}
      <View style={styles.item}>
        <ListItem
          title={isConfigured ? nameOf(printer) : serial || nameOf(printer)}
          description={getDelimitedList(description)}
          right={<InterfaceIcons id={id} />}
          onPress={open}
        />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", paddingLeft: 8 },
  icon: { width: 48, alignItems: "center" },
  item: { flex: 1, minWidth: 0 },
});
