/*
 * Draws a printer as a card with its name, its status icon, its device and the age of its last
 * status check. The age and the staleness both derive from the printer's timestamp and the present
 * time, so both go through useCurrent with the same interval and can change without new props. A
 * stale card keeps its last known status, but the icon is told of the staleness and the caption
 * turns to the error colour.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Text } from "../../../components/Text";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../../../components/theme";
import { useCurrent } from "../../../components/useCurrent";
import { fromSeconds, getTimeToUsingDefaultConfig, nowInSeconds } from "../../../core/time";
import type { CloudPrinter } from "../../../peripherals/printers/CloudPrinter";
import { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { PrinterStatusIcon } from "../../../printers/components/status/PrinterStatusIcon";

// In seconds.
const STALE_AFTER = 180;
/**
 * An age of 119 reads "119 seconds ago", and from 120 on the coarser wording of the time helper
 * takes over.
 */
const COUNTED_UNTIL = 120;

/** In milliseconds. */
const INTERVAL = 1000;

/**
 * Keeps the device, the hyphen and the age from being parted at the end of a line.
 */
const NO_BREAK_SPACE = "\u00a0";

/**
 * Expects seconds since 1970, the unit of nowInSeconds. Null, undefined and 0 all count as never
 * checked.
 */
const describeAge = (checked: number | null | undefined): string => {
  if (!checked) return "No status check yet";
  const age = nowInSeconds() - checked;
  return age < COUNTED_UNTIL ? `${age} seconds ago` : getTimeToUsingDefaultConfig(fromSeconds(checked));
};

interface Props {
  readonly printer: CloudPrinter;
  readonly active?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/** A printer of another device, and how old its last status is. */
export const CloudPrinterSummaryCard = ({ printer, active = false, style }: Props) => {
  const { name, device, lastKnownStatus, lastStatusCheckTimestamp: checked } = printer;
  const styles = useDynamicStyleSheet(sheet);
  const age = useCurrent(() => describeAge(checked), INTERVAL);
  // An age of 180 is still fresh and 181 is stale, while a printer without a check is never stale.
  // The fallback to 0 is there for the type, as Boolean() doesn't narrow it.
  const isStale = useCurrent(
    () => Boolean(checked) && nowInSeconds() - (checked ?? 0) > STALE_AFTER,
    INTERVAL,
  );
  // The caller's style comes last and so wins over the card's own. An empty status is drawn as
  // UNKNOWN.
  return (
    <View style={[styles.card, active && styles.active, style]}>
      <PrinterStatusIcon
        printerStatus={lastKnownStatus || PrinterStatus.UNKNOWN}
        size={32}
        isCloudPrinter
        isStale={isStale}
      />
      <View style={styles.texts}>
        <Text variant="subtitle1" numberOfLines={1}>
          {name}
        </Text>
        <Text variant="caption" numberOfLines={1} style={isStale && styles.stale}>
          {[device?.name, "-", age].join(NO_BREAK_SPACE)}
        </Text>
      </View>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    card: {
      minWidth: 300,
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      padding: 12,
      borderWidth: 1,
      borderRadius: layoutMetrics.borderRadius.med,
      borderColor: colors.divider,
      backgroundColor: colors.surface,
    },
    active: { borderWidth: 2, borderColor: colors.primary, backgroundColor: colors.blue50 },
    texts: { flex: 1, minWidth: 0 },
    stale: { color: colors.error },
  });
