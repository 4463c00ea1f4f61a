/*
 * Shows how a printer can be reached. For a cloud printer that is one message, as its connections
 * belong to another device. For a local one, LocalConnections reads the state of the interfaces
 * from the store and draws a ConnectionRow for each printable interface, followed by the IP
 * address if known and by actions for a printer that doesn't answer.
 */
import { StyleSheet, View } from "react-native";
import { shallowEqual, useSelector } from "react-redux";
import { Icon, Text, useAppTheme, usePromisePortal } from "../../../components";
import { Chip } from "../../../components/Chip";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { type InterfaceKey, PRINTABLE_INTERFACE_NAMES } from "../../../peripherals/interfaceTypes";
import { selectPrinterConnectionStatus } from "../../../peripherals/state/printerConnections";
import { getConnectionText } from "../../connectionTexts";
import { PrinterNetworkTestScreen } from "../../networkTest/PrinterNetworkTestScreen";
import { usePrinterCommand } from "../../usePrinterCommand";
import { usePrinterMaintenance } from "../../usePrinterMaintenance";
import { CloudPrinterStatusMessage } from "./CloudPrinterStatusMessage";
import { getPrinterConnectionHeader, getPrinterConnectionIcon } from "./connectionWords";
import { DetailGroup } from "./DetailGroup";
import { PrinterPicture } from "./PrinterPicture";
import type { TabProps } from "./props";
import { TabPage } from "./TabPage";

/** The tab with the interfaces of a printer. */
export const PrinterConnection = ({ printer }: TabProps) => (
  <TabPage picture={<PrinterPicture status={printer.status} />} articleId="PRINTER_SETTINGS_CONNECTION">
    {printer.isCloudPrinter ? (
      <CloudPrinterStatusMessage printer={printer} />
    ) : (
      <LocalConnections printer={printer} />
    )}
  </TabPage>
);

/**
 * A component of its own, so that the store is read and the commands are set up only for local
 * printers.
 */
const LocalConnections = ({ printer }: TabProps) => {
  const { synchronizePrinterStatus } = usePrinterCommand();
  const { showPortal } = usePromisePortal();
  const { resetNetwork } = usePrinterMaintenance(printer);
  // Compared entry by entry, so a new object with the same statuses doesn't cause another render.
  // There may be no statuses for this printer; each interface then reads as NOT_AVAILABLE instead
  // of vanishing from the list.
  const statuses = useSelector(
    (state: State) => selectPrinterConnectionStatus(state, printer.id),
    shallowEqual,
  );
  // Cloud printers don't get this far, but the check narrows the type of the printer before its
  // address is read.
  const ipAddress = printer.isCloudPrinter ? undefined : printer.ipAddress;
  return (
    <>
      <View role="list" style={styles.list}>
        {PRINTABLE_INTERFACE_NAMES.map((key) => (
          <ConnectionRow
            key={key}
            interfaceKey={key}
            text={getConnectionText(statuses?.[key] ?? "NOT_AVAILABLE")}
            isConnected={statuses?.[key] === "CONNECTED"}
          />
        ))}
      </View>
      {ipAddress && <Text>{t("IP address: %{ipAddress}", { ipAddress })}</Text>}
      <DetailGroup title={t("Does it not answer?")}>
        <Chip icon="refresh" onPress={() => synchronizePrinterStatus(printer.serial ?? "")}>
          {t("Check again")}
        </Chip>
        <Chip icon="restart" onPress={() => void resetNetwork()}>
          {t("Reset network settings")}
        </Chip>
        <Chip icon="lan-connect" onPress={() => showPortal(PrinterNetworkTestScreen)}>
          {t("Printer Network Test")}
        </Chip>
      </DetailGroup>
    </>
  );
};

/**
 * The row gets its words ready-made. Whether it is connected comes separately, because the color
 * depends on the status and must not be derived from a translated text.
 */
interface RowProps {
  readonly interfaceKey: InterfaceKey;
  readonly text: string;
  readonly isConnected: boolean;
}

/**
 * Icon and status text share one color, primary if connected and muted otherwise, while the
 * interface's name keeps its color. The text tells the state as well, so it doesn't depend on
 * color alone.
 */
const ConnectionRow = ({ interfaceKey, text, isConnected }: RowProps) => {
  const { colors } = useAppTheme();
  return (
    <View role="listitem" style={styles.row}>
      <Icon
        name={getPrinterConnectionIcon(interfaceKey)}
        size={28}
        color={isConnected ? colors.primary : colors.textMuted}
      />
      <View>
        <Text variant="subtitle1">{getPrinterConnectionHeader(interfaceKey)}</Text>
        <Text variant="body2" style={{ color: isConnected ? colors.primary : colors.textMuted }}>
          {text}
        </Text>
      </View>
    </View>
  );
};

/**
 * The list is capped at 320 so that the rows stay together as a column on wide screens.
 */
const styles = StyleSheet.create({
  list: { width: "100%", maxWidth: 320, gap: 16 },
  row: { flexDirection: "row", alignItems: "center", gap: 16 },
});
