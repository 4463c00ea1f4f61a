import { useDispatch, useSelector } from "react-redux";
import type { PopupProps } from "../../../components";
import { useIsForAll } from "../../../components/portal/PromisePortal";
import { t } from "../../../core/translator";
import { retryJob, selectPrintError } from "../../../printing/state/printerQueue";
import { useOpenPrinterSettings } from "../../useOpenPrinterSettings";
import { PrintErrorModalComponent } from "./PrintErrorModalComponent";

/** Explains why the last print or command has failed. */
export const PrintErrorModalContainer = ({ cancel }: PopupProps) => {
  useIsForAll();
  const dispatch = useDispatch();
  const openPrinterSettings = useOpenPrinterSettings();
  const { jobId, message, errorType, printerId } = useSelector(selectPrintError);
  const retry = () => {
    if (jobId) dispatch(retryJob(jobId));
    cancel();
  };
  return (
    <PrintErrorModalComponent
      title={t("Printing did not work")}
      message={message}
      details={errorType}
      // Only a print job can be tried again from here. A command has to be given again on its own screen.
      primaryButton={jobId ? t("Try again") : t("OK")}
      primaryAction={retry}
      secondaryButton={t("Printer settings")}
      secondaryAction={() => {
        void openPrinterSettings(printerId);
        cancel();
      }}
      hideDialog={cancel}
    />
  );
};
