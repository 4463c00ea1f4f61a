/*
 * Shows a row of printers by label size that scrolls sideways, with a button that asks for their
 * status again. The printers, the running check and the queue come from the Redux store, while the
 * age of a status comes from `PrinterStatusStore`. The row itself is drawn by `PrinterStatuses`.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { type AppTheme, IconButton, useDynamicStyleSheet } from "../../../components";
import { t } from "../../../core/translator";
import { selectConfiguredPrinters } from "../../../peripherals/state/configuredPrinters";
import {
  selectIsPersistentStatusCheckRunning,
  startPersistentStatusCheck,
  synchronizePrinterStatus,
} from "../../../peripherals/state/printers";
import { selectPrinterStatusMap } from "../../../peripherals/state/printersBySize";
import { selectPrintersWithPrintJobsInQueue } from "../../../printing/state/printJobs";
import { PrinterStatusStore } from "../../../printing/status/printerStatusStore";
import { PrinterStatuses } from "./PrinterStatuses";

/** The status of the printers, above the labels that they print. */
export const PrinterStatusBar = () => {
  const dispatch = useDispatch();
  const styles = useDynamicStyleSheet(sheet);
  const printers = useSelector(selectPrinterStatusMap);
  const configured = useSelector(selectConfiguredPrinters);
  // Follows the general check only, so the button may stop showing progress while single printers
  // are still being asked.
  const isRefreshing = useSelector(selectIsPersistentStatusCheckRunning);
  const justPrinted = useSelector(selectPrintersWithPrintJobsInQueue);
  // Without any printer the whole bar goes, with its button and border. This stands below the
  // hooks, which have to run on each render.
  if (Object.keys(printers).length === 0) return null;
  // One printer with an old status is enough to mark the row as stale. The age is read while
  // drawing and not through a selector, so a status that grows old shows only with the next
  // render.
  const isStale = configured.some(({ serial }) =>
    PrinterStatusStore.hasExceededMaxAgeThreshold(serial ?? ""),
  );
  // Starts the general check and then one request for each printer with jobs in the queue. None of
  // them waits for another.
  const refresh = () => {
    dispatch(startPersistentStatusCheck());
    // The general check leaves out printers that have just printed, so they are asked one by one.
    for (const id of justPrinted) dispatch(synchronizePrinterStatus(id));
  };
  return (
    <View style={styles.bar}>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.chips}>
        <PrinterStatuses printerSizeMap={printers} isStatusStale={isStale} />
      </ScrollView>
      <IconButton
        iconName="sync"
        accessibilityLabel={t("Refresh")}
        progress={isRefreshing}
        onPress={refresh}
      />
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    bar: {
      flexDirection: "row",
      alignItems: "center",
      paddingHorizontal: 8,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
    },
    chips: { gap: 8, paddingVertical: 4 },
  });
