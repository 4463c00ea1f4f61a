/*
 * Draws one icon whose glyph and color are looked up from a printer's status. The same status
 * gives the accessibility label, so the icon has a meaning without visible text. A stale reading
 * keeps its glyph but turns muted, and a cloud printer gets a small cloud over its corner.
 */
import { memo } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import { StyleSheet, View } from "react-native";
import { Icon, type IconName, useAppTheme, useTranslationListener } from "../../../components";
import { t } from "../../../core/translator";
import type { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { getStatusSummary } from "../../statusTexts";

type Color = "error" | "green700" | "orange700" | "primary" | "textMuted";

/**
 * As a Record over PrinterStatus, the table does not compile if a status has no entry. Colors are
 * names of theme colors, resolved only while drawing.
 */
const LOOKS: Readonly<Record<PrinterStatus, readonly [icon: IconName, color: Color]>> = {
  READY: ["printer-pos-check", "green700"],
  UNKNOWN: ["help-circle-outline", "textMuted"],
  PRINTER_PAUSED: ["pause-circle-outline", "orange700"],
  PRINTER_BUFFER_FULL: ["tray-full", "orange700"],
  PARTIAL_FORMAT: ["sticker-alert-outline", "error"],
  PRINTER_LID_OPEN: ["printer-pos-alert", "error"],
  PAPER_OUT: ["paper-roll-outline", "error"],
  CONNECTION_ERROR: ["printer-pos-off", "error"],
  UPDATING_FIRMWARE: ["update", "primary"],
  REBOOTING: ["restart", "primary"],
  RIBBON_OUT: ["movie-roll", "error"],
  OVER_TEMPERATURE: ["thermometer-high", "error"],
  UNDER_TEMPERATURE: ["snowflake", "primary"],
};

interface Props {
  readonly printerStatus: PrinterStatus;
  readonly size?: number;
  /** The printer belongs to another device. */
  readonly isCloudPrinter?: boolean;
  /** The printer was not asked for its status for a while. */
  readonly isStale?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/** An icon for the status of a printer. */
export const PrinterStatusIcon = memo(
  ({ printerStatus, size = 24, isCloudPrinter = false, isStale = false, style }: Props) => {
    // The texts are read while drawing and are not props, so memo alone would keep an old label
    // when only the language changes.
    useTranslationListener();
    const { colors } = useAppTheme();
    const [icon, color] = LOOKS[printerStatus];
    const summary = getStatusSummary(printerStatus);
    return (
      <View style={style}>
        <Icon
          name={icon}
          size={size}
          color={colors[isStale ? "textMuted" : color]}
          accessibilityLabel={isStale ? t("%{status}, not asked lately", { status: summary }) : summary}
        />
        {isCloudPrinter && (
          <Icon name="cloud-outline" size={size / 2} color={colors.textMuted} style={styles.cloud} />
        )}
      </View>
    );
  },
);

/**
 * Negative offsets are shares of the wrapper's size, so the cloud hangs over the lower right
 * corner: a wrapper 24 wide shifts it 6 outwards.
 */
const styles = StyleSheet.create({ cloud: { position: "absolute", right: "-25%", bottom: "-15%" } });
