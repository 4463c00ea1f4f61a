import type { PopupProps } from "../../../components";
import { t } from "../../../core/translator";
import { useOpenPrinterSettings } from "../../useOpenPrinterSettings";
import { NoPrinterModal } from "./NoPrinterModal";

interface Props extends PopupProps {
  readonly labelSize: string;
}

/** Only other devices have printers. */
export const NoPrinterForLabelSizeModal = ({ labelSize, complete }: Props) => {
  const openPrinterSettings = useOpenPrinterSettings();
  return (
    <NoPrinterModal
      title={t("Printer size warning")}
      text={t("No printers have been configured for %{labelSize} labels.", { labelSize })}
      openSettings={() => void openPrinterSettings()}
      complete={complete}
    />
  );
};
