/*
 * Turns a printer's status into a dialog and picks its buttons. A connection error leads to the
 * connection settings or to troubleshooting, a status that allows calibration recovery offers that
 * beside OK, and the rest get OK alone. Recovery is not started here: the dialog completes with
 * startRecovery, and whoever opened it has to act on that.
 */
import { type PopupProps, usePromisePortal } from "../../../components";
import { useKeyboardAway } from "../../../components/useKeyboardAway";
import { t } from "../../../core/translator";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import { PrinterStatus } from "../../../peripherals/printers/PrinterStatus";
import { ROUTES } from "../../routes";
import { shouldShowPrinterCalibrationRecovery } from "../../sensorRecovery";
import { getStatusMessage } from "../../statusTexts";
import { useLeaveForPrinters } from "../../useLeaveForPrinters";
import { getTabPath } from "../settings/paths";
import { PrinterTroubleshooting } from "../troubleshooting/PrinterTroubleshooting";
import { PrintErrorModalComponent } from "./PrintErrorModalComponent";

/** Undefined if the person has only read the message, or has opened another screen from it. */
type Answer = { readonly startRecovery: true } | void;

interface Props extends PopupProps<Answer> {
  readonly printerStatus: PrinterStatus;
  readonly printer: Pick<PrinterDevice, "id" | "printerName" | "model">;
  /** How many labels somebody has just tried to print. */
  readonly refusedLabels?: number;
}

/**
 * The count only picks the wording and is not shown: 1 gives "This label was not printed.", 3
 * gives "These labels were not printed."
 */
const getRefusal = (count: number): string =>
  t({ one: "This label was not printed.", other: "These labels were not printed." }, { count });

/** Why a printer takes no labels, and the next step. */
export const PrinterStatusModal = ({
  printerStatus,
  printer,
  refusedLabels = 0,
  complete,
  cancel,
}: Props) => {
  const leaveForPrinters = useLeaveForPrinters();
  const { showPortal } = usePromisePortal();
  useKeyboardAway();
  const { id, printerName, model } = printer;
  const { title, message: advice } = getStatusMessage(printerStatus, printerName, model);
  // The refusal comes before the advice. With 0, the default, nobody has tried to print and the
  // advice stands alone.
  const message = refusedLabels > 0 ? `${getRefusal(refusedLabels)} ${advice}` : advice;
  // Hiding the dialog cancels it, while the buttons complete it, so a caller can tell the two
  // apart.
  const shared = { title, status: printerStatus, hideDialog: cancel };

  if (printerStatus === PrinterStatus.CONNECTION_ERROR)
    return (
      <PrintErrorModalComponent
        {...shared}
        message={message}
        primaryButton={t("Connections")}
        primaryAction={() => {
          leaveForPrinters(`${ROUTES.PRINTERCONNECTIONS}/${id}`, getTabPath(id, "connection"));
          complete();
        }}
        secondaryButton={t("Troubleshoot")}
        secondaryAction={() => {
          // Troubleshooting opens as a portal of its own, not as a child of this dialog, which is
          // completed right after.
          showPortal(PrinterTroubleshooting);
          complete();
        }}
      />
    );

  // Wrapped in a function, so that no argument of the press can reach complete as an answer.
  const acknowledge = { primaryButton: t("OK"), primaryAction: () => complete() };
  if (!shouldShowPrinterCalibrationRecovery(printerStatus, model))
    return <PrintErrorModalComponent {...shared} {...acknowledge} message={message} />;
  return (
    <PrintErrorModalComponent
      {...shared}
      {...acknowledge}
      message={`${message} ${t("If the problem persists, try recovering the sensor calibration.")}`}
      secondaryButton={t("Recover sensor calibration")}
      secondaryAction={() => complete({ startRecovery: true })}
    />
  );
};
