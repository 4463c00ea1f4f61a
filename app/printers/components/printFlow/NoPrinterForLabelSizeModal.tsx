import type { PopupProps } from "../../../components";
import { AlertModal } from "../../../components/AlertModal";
import { useKeyboardAway } from "../../../components/useKeyboardAway";
import { t } from "../../../core/translator";
import { useOpenPrinterSettings } from "../../useOpenPrinterSettings";

interface Props extends PopupProps {
  readonly labelSize: string;
}

/**
 * Says that no printer is set up for labels of this size. For a device without printers, at a location whose other
 * devices have some.
 */
export const NoPrinterForLabelSizeModal = ({ labelSize, ...popup }: Props) => {
  const openPrinterSettings = useOpenPrinterSettings();
  useKeyboardAway();
  return (
    <AlertModal
      {...popup}
      title={t("Printer size warning")}
      text={t("No printers have been configured for %{labelSize} labels.", { labelSize })}
      dismissText={t("Ok")}
      action={{ text: t("Go to settings"), onPress: () => void openPrinterSettings() }}
    />
  );
};
