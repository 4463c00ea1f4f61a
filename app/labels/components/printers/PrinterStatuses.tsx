import { StyleSheet } from "react-native";
import {
  Text,
  usePromisePortal,
  useDynamicStyleSheet,
  type AppTheme,
  layoutMetrics,
} from "../../../components";
import { Touchable } from "../../../components/Touchable";
import { compareLabelSizes, parseLabelSize } from "../../../peripherals/printers/labelSize";
import { PrinterStatus as Status } from "../../../peripherals/printers/PrinterStatus";
import { PrinterStatusIcon } from "../../../printers/components/status/PrinterStatusIcon";
import { getPrinterStatus, type PrinterStatusMap } from "./printerOfSize";

type AnyPrinter = PrinterStatusMap[string][number];

interface Props {
  readonly printerSizeMap: PrinterStatusMap;
  /** Nobody has asked the printers for a while. */
  readonly isStatusStale?: boolean;
}

/** For each size of labels, the printer that has them. */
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
  readonly isStale: boolean;
}

const PrinterStatus = ({ printer, isStale }: ChipProps) => {
  const styles = useDynamicStyleSheet(sheet);
  const { showPortalAsync } = usePromisePortal();
  const printerStatus = getPrinterStatus(printer) ?? Status.UNKNOWN;
  const isLocal = "typeIds" in printer;
  const explain = async () => {
    if (!isLocal) return;
    const { explainPrinterStatus } = await import("../../../printers/explainPrinterStatus");
    await explainPrinterStatus(showPortalAsync, printerStatus, printer);
  };
  return (
    <Touchable disabled={!isLocal} onPress={() => void explain()} style={styles.chip}>
      <PrinterStatusIcon
        printerStatus={printerStatus}
        size={20}
        isCloudPrinter={!isLocal}
        isStale={isLocal && isStale}
      />
      <Text>{printer.labelSize}</Text>
    </Touchable>
  );
};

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
    },
  });
