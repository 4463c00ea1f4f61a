import { confirm } from "../components/confirm";
import { t } from "../core/translator";
import { usePrinterCommand } from "./usePrinterCommand";

/** Gives a function that offers to calibrate a printer, by its serial number, after its labels have changed. */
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
