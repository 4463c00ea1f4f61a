import type { PopupProps } from "../../../components";
import { t } from "../../../core/translator";
import { useHistory } from "../../../router";
import { ROUTES } from "../../routes";
import { NoPrinterModal } from "./NoPrinterModal";

interface Props extends PopupProps {
  readonly labelSize: string;
}

/** Only other devices have printers. */
export const NoPrinterForLabelSizeModal = ({ labelSize, complete }: Props) => {
  const history = useHistory();
  return (
    <NoPrinterModal
      title={t("Printer size warning")}
      text={t("No printers have been configured for %{labelSize} labels.", { labelSize })}
      openSettings={() => history.push(ROUTES.ROOT)}
      complete={complete}
    />
  );
};
