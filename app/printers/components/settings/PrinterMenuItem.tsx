/*
 * Draws one pressable row for a printer: its status icon, its title and a line of status text. The
 * caller decides what a press does; the phone layout opens a list with it, the tablet layout goes
 * to that printer. Without onPress the row is plain content, with no button role and no reaction
 * to presses.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { type AppTheme, FOCUS_RING_INSIDE, Icon, Text, useDynamicStyleSheet } from "../../../components";
import type { CommonPrinterData } from "../../../peripherals/state/commonPrinters";
import { getStatusSummary } from "../../statusTexts";
import { PrinterStatusIcon } from "../status/PrinterStatusIcon";
import { getPrinterConnectionText } from "./connectionWords";
import { getPrinterTitle, PrinterTitle } from "./PrinterTitle";

interface Props {
  readonly printer: CommonPrinterData;
  readonly isSelected?: boolean;
  /** Shows that a press opens a list. */
  readonly hasMenu?: boolean;
  readonly onPress?: () => void;
}

/** A printer with its state. */
export const PrinterMenuItem = ({ printer, isSelected = false, hasMenu = false, onPress }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { status, isCloudPrinter } = printer;
  // False for a cloud printer, and possibly undefined for a local one. Both leave the second line
  // with the status alone, while a known connection is added after a dot.
  const way = !printer.isCloudPrinter && printer.connectivity;
  return (
    <Pressable
      role={onPress ? "button" : undefined}
      disabled={!onPress}
      aria-current={isSelected || undefined}
      aria-label={`${getPrinterTitle(printer)}, ${getStatusSummary(status)}`}
      onPress={onPress}
      style={({ pressed }) => [styles.row, isSelected && styles.selected, pressed && styles.pressed]}
    >
      <PrinterStatusIcon printerStatus={status} isCloudPrinter={isCloudPrinter} size={32} />
      <View style={styles.texts}>
        <PrinterTitle printer={printer} />
        <Text variant="body2" numberOfLines={1}>
          {way ? `${getStatusSummary(status)} · ${getPrinterConnectionText(way)}` : getStatusSummary(status)}
        </Text>
      </View>
      {hasMenu && <Icon name="menu-down" />}
    </Pressable>
  );
};

/**
 * The row applies selected before pressed, so a selected row turns gray while it is held down and
 * blue again afterwards.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      width: "100%",
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      paddingHorizontal: 16,
      paddingVertical: 12,
      ...FOCUS_RING_INSIDE,
    },
    texts: { flex: 1, minWidth: 0 },
    selected: { backgroundColor: colors.blue50 },
    pressed: { backgroundColor: colors.gray100 },
  });
