import { useDispatch, useSelector } from "react-redux";
import { Button } from "../../../components";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { startCalibration } from "../../../peripherals/state/printers";
import { testPrint } from "../../../peripherals/state/printerSetup";
import { useParams } from "../../../router";
import { ConnectionPicture } from "./ConnectionPicture";
import { usePrinterSetupWizard } from "./PrinterSetupContext";
import { WizardStep } from "./WizardStep";

/** The printer is there already, however its calibration ends. */
export const CalibrationTransition = () => {
  const { printerId = "" } = useParams<"printerId">();
  const dispatch = useDispatch();
  const { close } = usePrinterSetupWizard();
  const isRunning = useSelector(({ printers }: State) => printers.calibrationInProgress);
  const hasFailed = useSelector(({ printers }: State) => printers.calibrationStatus === "FAILED");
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
  if (hasFailed)
    return (
      <WizardStep
        left="close"
        title={t("The calibration did not work")}
        description={t(
          "The printer is added. Check that it has labels and that its lid is closed, then try again.",
        )}
        footer={
          <>
            <Button onPress={() => dispatch(startCalibration(printerId))}>{t("Try again")}</Button>
            <Button outlined onPress={close}>
              {t("Done")}
            </Button>
          </>
        }
      >
        {null}
      </WizardStep>
    );
  return (
    <WizardStep
      left="close"
      title={t("Your printer is ready")}
      footer={
        <>
          <Button onPress={close}>{t("Done")}</Button>
          <Button outlined onPress={() => dispatch(testPrint(printerId))}>
            {t("Test Print")}
          </Button>
        </>
      }
    >
      <ConnectionPicture way="wifi" isConnected />
    </WizardStep>
  );
};
