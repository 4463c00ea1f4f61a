import type { PopupProps } from "../../../components";
import { t } from "../../../core/translator";
import { useHistory } from "../../../router";
import { ROUTES } from "../../routes";
import { NoPrinterModal } from "./NoPrinterModal";

/** There is nothing that could print. */
export const NoPrintersConnectedModal = ({ complete }: PopupProps) => {
  const history = useHistory();
  return (
    <NoPrinterModal
      title={t("No printers")}
      text={t("A printer must be connected before printing labels.")}
      openSettings={() => history.push(ROUTES.ROOT)}
      complete={complete}
    />
  );
};
