/*
 * Asks for confirmation before it sends the network reset command to a printer. Cancelling sends
 * nothing.
 */
import { Button, type PopupProps } from "../../../components";
import { t } from "../../../core/translator";
import type { CommonPrinterData } from "../../../peripherals/state/commonPrinters";
import { RESET_NETWORK_SETTINGS } from "../../../peripherals/zebra/constants";
import { usePrinterCommand } from "../../usePrinterCommand";
import { PrinterQuestion } from "../PrinterQuestion";

interface Props extends PopupProps {
  readonly printer: Pick<CommonPrinterData, "serial">;
}

/**
 * The printer is found by its serial number alone, which is why no other field of it is asked for.
 */
export const PrinterResetNetworkModal = ({ printer, cancel, complete }: Props) => {
  const { sendCommand } = usePrinterCommand();
  const reset = () => {
    sendCommand(printer.serial ?? "", RESET_NETWORK_SETTINGS);
    // Runs right after the command is handed over, without waiting for a result. The question is
    // then done with, but the printer may still be busy resetting.
    complete();
  };
  return (
    <PrinterQuestion
      title={t("Confirm network reset.")}
      text={t(
        "Resetting network settings will delete all Wi-Fi information stored on the printer. It can take up to 30 seconds to reset and printing will be temporarily unavailable. Once reset, you can reconnect the printer to your WiFi network.",
      )}
      dismissable={false}
      cancel={cancel}
    >
      <Button onPress={reset}>{t("Continue")}</Button>
    </PrinterQuestion>
  );
};
