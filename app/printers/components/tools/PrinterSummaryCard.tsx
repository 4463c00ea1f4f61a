/*
 * Follows one device in the store by its id and draws it as a card. The outer component looks up
 * the printer and hands it to a summary and a menu, so those two need not deal with a missing one.
 * The summary adds the time of the last status check, which is looked up by serial and is not part
 * of the printer. The parts share one style sheet that is built from the theme.
 */
import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useSelector } from "react-redux";
import {
  type AppTheme,
  FOCUS_RING_INSIDE,
  Icon,
  layoutMetrics,
  Text,
  useAppTheme,
  useDynamicStyleSheet,
  usePromisePortal,
} from "../../../components";
import { MenuButton } from "../../../components/Menu";
import { Touchable } from "../../../components/Touchable";
import type { State } from "../../../core/store/state";
import { fromSeconds } from "../../../core/time";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { labelSizeOf } from "../../../peripherals/printers/labelSize";
import { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { selectPrinterDeviceByDeviceId } from "../../../peripherals/state/printers";
import { connectionDefs } from "../../connectionTexts";
import { nameOf } from "../../nameOf";
import { usePrinterCommand } from "../../usePrinterCommand";
import { usePrinterStatusCheckData } from "../../usePrinterStatusCheckData";
import { PrintQueueDrawer } from "../printQueue/PrintQueueDrawer";
import { PrinterStatusIcon } from "../status/PrinterStatusIcon";

interface Props {
  readonly deviceId: string;
  readonly active?: boolean;
  readonly style?: StyleProp<ViewStyle>;
  /** Called by a press on the card, except on its menu. */
  readonly onPress?: () => void;
}

/** A printer in the developer tools: its status, the age of that, and a menu with tests. */
export const PrinterSummaryCard = ({ deviceId, active = false, style, onPress }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const printer = useSelector((state: State) => selectPrinterDeviceByDeviceId(state, deviceId));
  // Nothing is drawn while the store has no such device, and the card appears once it is added.
  // The return has to stay below the hooks, which must run in the same order on each render.
  if (!printer) return null;
  const summary = <Summary printer={printer} />;
  // The menu is a sibling of the pressable part, not inside it, so that opening it does not also
  // call onPress. Without onPress the summary sits in a plain View and cannot be pressed.
  return (
    <View style={[styles.card, active && styles.active, style]}>
      {onPress ? (
        <Touchable aria-current={active || undefined} onPress={onPress} style={styles.summary}>
          {summary}
        </Touchable>
      ) : (
        <View style={styles.summary}>{summary}</View>
      )}
      <PrinterMenu printer={printer} />
    </View>
  );
};

interface PrinterProps {
  readonly printer: PrinterDevice;
}

/**
 * Returns a fragment, so the icon and the texts become direct children of the row that the card
 * provides, and its gap and alignment apply to them.
 */
const Summary = ({ printer }: PrinterProps) => {
  const styles = useDynamicStyleSheet(sheet);
  const { colors } = useAppTheme();
  // The card draws an icon for each entry of interfaces, and connected decides its look: with USB
  // and WiFi in the first and WiFi in the second, both icons show, but only the Wi-Fi one is green
  // and labelled as connected.
  const { serial, interfaces, connected, printerStatus = PrinterStatus.UNKNOWN } = printer;
  // A hook may not be skipped, so it is called for a printer without a serial too. If there is no
  // data, lastCheckTime is undefined and no time is drawn.
  const { lastCheckTime } = usePrinterStatusCheckData(serial ?? "") ?? {};
  const labelSize = labelSizeOf(printer);
  // The check time is in milliseconds and fromSeconds takes seconds, hence the division by 1000.
  // It is compared with undefined, not tested for truth, so that 0 would count as a time.
  return (
    <>
      <PrinterStatusIcon printerStatus={printerStatus} size={32} />
      <View style={styles.texts}>
        <Text variant="subtitle1" numberOfLines={1}>
          {nameOf(printer)}
        </Text>
        <View style={styles.details}>
          {labelSize && <Tag>{labelSize}</Tag>}
          {interfaces.map((key) => (
            <Icon
              key={key}
              name={connectionDefs[key].icon}
              size={layoutMetrics.icon.sm}
              color={connected.includes(key) ? colors.green700 : colors.textMuted}
              accessibilityLabel={`${connectionDefs[key].name}${connected.includes(key) ? ", connected" : ""}`}
            />
          ))}
          {lastCheckTime !== undefined && (
            <Text variant="caption">{fromSeconds(lastCheckTime / 1000).format("h:mm:ss a")}</Text>
          )}
        </View>
      </View>
    </>
  );
};

const Tag = ({ children }: { readonly children: ReactNode }) => (
  <View style={useDynamicStyleSheet(sheet).tag}>
    <Text variant="caption">{children}</Text>
  </View>
);

/**
 * The commands address the printer by serial, but the print queue by id. The two can differ, for
 * example serial "D6J1" and id "line", so they must not be swapped.
 */
const PrinterMenu = ({ printer }: PrinterProps) => {
  const { showPortal } = usePromisePortal();
  const { synchronizePrinterStatus, testPrint, calibrate, cancelAll } = usePrinterCommand();
  const serial = printer.serial ?? "";
  return (
    <MenuButton
      accessibilityLabel={`Menu of ${nameOf(printer)}`}
      options={[
        { text: "Check status", onPress: () => synchronizePrinterStatus(serial) },
        { text: "Print queue", onPress: () => showPortal(PrintQueueDrawer, { printerId: printer.id }) },
        { text: "Test print", onPress: () => testPrint(serial) },
        { text: "Calibrate", onPress: () => calibrate(serial) },
        { text: "Cancel all", onPress: () => cancelAll(serial) },
      ]}
    />
  );
};

/**
 * The minWidth of 0 lets the summary and its texts shrink below the width of their content, so a
 * long name is cut to one line and leaves room for the menu. The active style comes after the card
 * style and replaces its border and background.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    card: {
      minWidth: 300,
      flexDirection: "row",
      alignItems: "center",
      borderWidth: 1,
      borderRadius: layoutMetrics.borderRadius.med,
      borderColor: colors.divider,
      backgroundColor: colors.surface,
    },
    active: { borderWidth: 2, borderColor: colors.primary, backgroundColor: colors.blue50 },
    summary: {
      flex: 1,
      minWidth: 0,
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      paddingLeft: 16,
      paddingVertical: 12,
      ...FOCUS_RING_INSIDE,
    },
    texts: { flex: 1, minWidth: 0, gap: 4 },
    details: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 8 },
    tag: {
      paddingHorizontal: 6,
      borderRadius: layoutMetrics.borderRadius.mini,
      backgroundColor: colors.gray100,
    },
  });
