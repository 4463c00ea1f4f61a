/*
 * Asks before a printer is restarted. PrinterQuestion provides the frame and the way to cancel,
 * and the button passed as its child carries out the reboot.
 */
import { useDispatch } from "react-redux";
import { Button, type PopupProps } from "../../../components";
import { t } from "../../../core/translator";
import { bleReset } from "../../../peripherals/state/printerSetup";
import { PrinterQuestion } from "../PrinterQuestion";

interface Props extends Pick<PopupProps, "cancel" | "complete"> {
  /** Its device id. */
  readonly printerId: string;
}

/** The printer is connected anew as soon as it is back. */
export const RebootPrinterModal = ({ printerId, cancel, complete }: Props) => {
  const dispatch = useDispatch();
  // Completes right after the dispatch, so the popup closes without waiting for the half minute
  // that the printer may need.
  const reboot = () => {
    dispatch(bleReset(printerId));
    complete();
  };
  return (
    <PrinterQuestion
      title={t("Reboot printer?")}
      text={t("This will take about 30 seconds, and the printer will be inaccessible during this time.")}
      cancel={cancel}
    >
      <Button onPress={reboot}>{t("Reboot")}</Button>
    </PrinterQuestion>
  );
};
