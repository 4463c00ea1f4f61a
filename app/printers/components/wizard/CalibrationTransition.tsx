/*
 * Renders one of three screens from the calibration flags in the store and the printer's own
 * status: progress while the calibration runs, a problem with a way to repeat it, or the ready
 * screen with a test print. The status is requested when no run is in progress, so the screen can
 * still switch from ready to a problem when the answer arrives. Repeating the calibration only
 * dispatches it again and leaves the choice of screen to the store.
 */
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button } from "../../../components";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import {
  selectPrinterDeviceByDeviceId,
  startCalibration,
  synchronizePrinterStatus,
} from "../../../peripherals/state/printers";
import { useParams } from "../../../router";
import { nameOf } from "../../nameOf";
import { getStatusMessage } from "../../statusTexts";
import { usePrinterCommand } from "../../usePrinterCommand";
import { PrinterStatusIcon } from "../status/PrinterStatusIcon";
import { ConnectionPicture } from "./ConnectionPicture";
import { usePrinterSetupWizard } from "./PrinterSetupContext";
import { WizardStep } from "./WizardStep";

/** Shows the progress of the calibration. The printer is saved already, so a failure doesn't matter. */
export const CalibrationTransition = () => {
  const { printerId = "" } = useParams<"printerId">();
  const dispatch = useDispatch();
  const { close } = usePrinterSetupWizard();
  const { testPrint } = usePrinterCommand();
  const printer = useSelector((state: State) => selectPrinterDeviceByDeviceId(state, printerId));
  const isRunning = useSelector(({ printers }: State) => printers.calibrationInProgress);
  const hasFailed = useSelector(({ printers }: State) => printers.calibrationStatus === "FAILED");
  // Asks for the printer's status, since a printer without labels accepts the command and reports no error.
  useEffect(() => {
    // The effect also fires when isRunning changes. Without a run it asks at once; after a
    // repeated calibration it asks again, because isRunning went to true and back to false.
    if (!isRunning) dispatch(synchronizePrinterStatus(printerId));
  }, [dispatch, printerId, isRunning]);
  // All hooks stand above this return. One below it would be skipped during a run, and React needs
  // the same hooks in the same order at each render.
  if (isRunning)
    return (
      <WizardStep
        left="close"
        title={t("Calibrating the printer")}
        description={t("It feeds a few empty labels to measure them.")}
      >
        <ConnectionPicture way="sticker-outline" isConnected={false} />
      </WizardStep>
    );
  // A printer that has reported no status counts as READY, so a missing status alone does not
  // bring up the problem screen.
  const { printerStatus = PrinterStatus.READY } = printer ?? {};
  if (printer && (hasFailed || printerStatus !== PrinterStatus.READY)) {
    // The printer's own status wins over the failed flag. With calibrationStatus FAILED and the
    // status READY the general text appears; with another status getStatusMessage supplies title
    // and message, whether or not the flag is set.
    const { title, message } =
      printerStatus === PrinterStatus.READY
        ? {
            title: t("The calibration did not work"),
            message: t("The printer is added. Check that it has labels and that its lid is closed."),
          }
        : getStatusMessage(printerStatus, nameOf(printer));
    return (
      <WizardStep
        left="close"
        title={title}
        description={`${message} ${t("Then run the calibration again.")}`}
        footer={
          <>
            <Button onPress={() => dispatch(startCalibration(printerId))}>{t("Try again")}</Button>
            <Button outlined onPress={close}>
              {t("Done")}
            </Button>
          </>
        }
      >
        {printerStatus !== PrinterStatus.READY && (
          <View style={styles.picture}>
            <PrinterStatusIcon printerStatus={printerStatus} size={120} />
          </View>
        )}
      </WizardStep>
    );
  }
  return (
    <WizardStep
      left="close"
      title={t("Your printer is ready")}
      footer={
        <>
          <Button onPress={close}>{t("Done")}</Button>
          <Button outlined onPress={() => testPrint(printer?.serial ?? "")}>
            {t("Test Print")}
          </Button>
        </>
      }
    >
      <ConnectionPicture way="wifi" isConnected />
    </WizardStep>
  );
};

const styles = StyleSheet.create({
  picture: { flexGrow: 1, alignItems: "center", justifyContent: "center" },
});
