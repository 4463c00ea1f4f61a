/*
 * Asks for a printer's report when the pop-up appears and shows it as monospaced text that can be
 * selected and copied. The request goes out through the store, and the answer comes back through
 * the selector, which first yields a loader and then the text. An alert is added below whenever
 * the store holds errors.
 */
import { useEffect } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Loader, type PopupProps, Text } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { getPrinterReport } from "../../peripherals/state/printerSettings";

interface Props extends PopupProps {
  /** Its device id. */
  readonly printerId: string;
}

const selectReport = ({ printerSettings }: State) => printerSettings.printerReport;

/** Shows all settings of a printer, for support. */
export const PrinterReportModal = ({ printerId, complete }: Props) => {
  const dispatch = useDispatch();
  const { loading, content, errors } = useSelector(selectReport);
  // Runs on mount and again when another printer is given. The `void` drops what dispatch returns,
  // because React would take a returned value for a clean-up function.
  useEffect(() => void dispatch(getPrinterReport(printerId)), [dispatch, printerId]);
  return (
    <DialogBox title={t("Printer Report")} size="medium" close={complete}>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
        {loading ? (
          <Loader />
        ) : (
          <Text selectable style={styles.report}>
            {content}
          </Text>
        )}
        {errors.length > 0 && <Text role="alert">{t("Failed to load the printer report")}</Text>}
      </ScrollView>
    </DialogBox>
  );
};

const styles = StyleSheet.create({
  scroll: { minHeight: 40, maxHeight: 600 },
  content: { padding: 24 },
  report: { fontFamily: "monospace", fontSize: 13, lineHeight: 20 },
});
