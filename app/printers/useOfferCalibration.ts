import { confirm } from "../components/confirm";
import { t } from "../core/translator";
import { usePrinterCommand } from "./usePrinterCommand";

/** New labels are longer or shorter, and the printer with that serial number has to learn it. */
export const useOfferCalibration = (): ((serial: string) => Promise<void>) => {
  const { calibrate } = usePrinterCommand();
  return async (serial) => {
    const isWanted = await confirm({
      title: t("Calibrate to new label size"),
      text: t(
        "For best results, run printer calibration after changing label size. Larger labels may require two calibrations.",
      ),
      cancelText: t("Not now"),
      confirmText: t("Run calibration"),
      isHarmless: true,
    });
    if (isWanted) calibrate(serial);
  };
};
