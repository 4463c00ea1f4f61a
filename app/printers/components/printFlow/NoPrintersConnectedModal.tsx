/*
 * Hands the popup's props on to AlertModal and adds the wording and an action that leads to the
 * root of the printer routes. The props are spread first, so they can't replace the title, text or
 * action set here.
 */
import type { PopupProps } from "../../../components";
import { AlertModal } from "../../../components/AlertModal";
import { useKeyboardAway } from "../../../components/useKeyboardAway";
import { t } from "../../../core/translator";
import { ROUTES } from "../../routes";
import { useLeaveForPrinters } from "../../useLeaveForPrinters";

/** Says that no printer is connected. */
export const NoPrintersConnectedModal = (popup: PopupProps) => {
  const leaveForPrinters = useLeaveForPrinters();
  useKeyboardAway();
  return (
    <AlertModal
      {...popup}
      title={t("No printers")}
      text={t("A printer must be connected before printing labels.")}
      dismissText={t("Ok")}
      action={{ text: t("Go to settings"), onPress: () => leaveForPrinters(ROUTES.ROOT) }}
    />
  );
};
