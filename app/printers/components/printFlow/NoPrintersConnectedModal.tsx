import type { PopupProps } from "../../../components";
import { t } from "../../../core/translator";
import { ROUTES } from "../../routes";
import { useLeaveForPrinters } from "../../useLeaveForPrinters";
import { NoPrinterModal } from "./NoPrinterModal";

/** There is nothing that could print. */
export const NoPrintersConnectedModal = ({ complete }: PopupProps) => {
  const leaveForPrinters = useLeaveForPrinters();
  return (
    <NoPrinterModal
      title={t("No printers")}
      text={t("A printer must be connected before printing labels.")}
      openSettings={() => leaveForPrinters(ROUTES.ROOT)}
      complete={complete}
    />
  );
};
