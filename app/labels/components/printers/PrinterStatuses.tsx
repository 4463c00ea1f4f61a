/*
 * Turns the map of printers by size into a sorted row of chips, each with a status icon and a
 * label size. Only the first printer of each size gets a chip, so the order within the lists
 * decides which one is seen. Pressing a chip opens the settings of that printer.
 */
import { StyleSheet } from "react-native";
import {
  type AppTheme,
  FOCUS_RING_INSIDE,
  layoutMetrics,
  Text,
  Touchable,
  useDynamicStyleSheet,
} from "../../../components";
import { compareLabelSizes, parseLabelSize } from "../../../peripherals/printers/labelSize";
import { PrinterStatus as Status } from "../../../peripherals/printers/PrinterStatus";
import { PrinterStatusIcon } from "../../../printers/components/status/PrinterStatusIcon";
import { useOpenPrinterSettings } from "../../../printers/useOpenPrinterSettings";
import { type AnyPrinter, isCloudPrinter } from "../../printing/choosePrinters";
import { getPrinterStatus } from "./printerOfSize";

interface Props {
  /**
   * Lists of printers by size. An empty list gives no chip, since its missing first printer
   * becomes `[]`, which `flatMap` drops. A printer whose size can't be parsed is sorted as if its
   * width were 0.
   */
  readonly printerSizeMap: Readonly<Record<string, readonly AnyPrinter[]>>;
  /** The printers have not been asked for a while. */
  readonly isStatusStale?: boolean;
}

/** The printer for each size of labels, with its status. */
export const PrinterStatuses = ({ printerSizeMap, isStatusStale = false }: Props) =>
  Object.values(printerSizeMap)
    .flatMap(([printer]) => printer ?? [])
    .toSorted((one, other) =>
      compareLabelSizes(
        parseLabelSize(one.labelSize) ?? { width: 0 },
        parseLabelSize(other.labelSize) ?? { width: 0 },
      ),
    )
    .map((printer) => <PrinterStatus key={printer.id} printer={printer} isStale={isStatusStale} />);

interface ChipProps {
  readonly printer: AnyPrinter;
  /**
   * The same value for the whole row, so it doesn't tell which printer has the old status.
   */
  readonly isStale: boolean;
}

const PrinterStatus = ({ printer, isStale }: ChipProps) => {
  const styles = useDynamicStyleSheet(sheet);
  const openPrinterSettings = useOpenPrinterSettings();
  // Keeps the stale mark off cloud printers, even when the rest of the row has it. A printer
  // without a known status gets the icon for `UNKNOWN`.
  const isCloud = isCloudPrinter(printer);
  return (
    <Touchable onPress={() => void openPrinterSettings(printer.id)} style={styles.chip}>
      <PrinterStatusIcon
        printerStatus={getPrinterStatus(printer) ?? Status.UNKNOWN}
        size={20}
        isCloudPrinter={isCloud}
        isStale={!isCloud && isStale}
      />
      <Text>{printer.labelSize}</Text>
    </Touchable>
  );
};

/**
 * A radius of half the least height gives the chip round ends. The height keeps it large enough
 * for a finger.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    chip: {
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
      paddingHorizontal: 12,
      borderRadius: layoutMetrics.touchTarget / 2,
      backgroundColor: colors.surface,
      ...FOCUS_RING_INSIDE,
    },
  });
