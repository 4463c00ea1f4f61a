/*
 * Connects a failed print or command to the error dialog. It looks up the job of the failure for
 * the names of its labels, and offers to try that job again or to open the settings of its
 * printer. Trying again and closing both cancel the pop-up, while the way to the settings
 * completes it with a promise, so that whoever opened it can tell the two apart.
 */
import { useDispatch, useSelector } from "react-redux";
import type { PopupProps } from "../../../components";
import { useIsForAll } from "../../../components/portal/PromisePortal";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { type PrintError, retryJob } from "../../../printing/state/printerQueue";
import { selectLabelFromQueue } from "../../../printing/state/printJobs";
import { useOpenPrinterSettings } from "../../useOpenPrinterSettings";
import { PrintErrorModalComponent } from "./PrintErrorModalComponent";

interface Props extends PopupProps<{ readonly untilSettingsClose: Promise<void> }> {
  readonly failure: PrintError;
}

/** Explains why a print or command has failed. */
export const PrintErrorModalContainer = ({ failure, complete, cancel }: Props) => {
  useIsForAll();
  const dispatch = useDispatch();
  const openPrinterSettings = useOpenPrinterSettings();
  const { jobId, message, errorType, printerId } = failure;
  // The hook has to run at each render, also for a failure without a job. When no job is found,
  // the dialog simply has no subject.
  const job = useSelector((state: State) => selectLabelFromQueue(state, jobId ?? ""));
  // Serves both labels of the main button: with a job it is queued again before the dialog closes,
  // and without one the button just closes it.
  const retry = () => {
    if (jobId) dispatch(retryJob(jobId));
    cancel();
  };
  return (
    <PrintErrorModalComponent
      title={t("Printing did not work")}
      subject={job?.payload.jobs.map(({ label }) => label.name).join(", ")}
      message={message}
      details={errorType}
      // Only a print job can be tried again from here. A command has to be given again on its own screen.
      primaryButton={jobId ? t("Try again") : t("OK")}
      primaryAction={retry}
      secondaryButton={t("Printer settings")}
      secondaryAction={() => complete({ untilSettingsClose: openPrinterSettings(printerId) })}
      hideDialog={cancel}
    />
  );
};
