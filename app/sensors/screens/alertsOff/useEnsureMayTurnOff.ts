import { useEnsureRight } from "../../../auth/useEnsureRight";
import { t } from "../../../core/translator";
import { selectMayTurnOffAlerts } from "../../rights";

/** Asked when a form opens that switches alerts off or on, and again when it is saved. */
export const useEnsureMayTurnOff = (): (() => Promise<boolean>) =>
  useEnsureRight(selectMayTurnOffAlerts, t("Your role doesn't allow you to turn alerts off or on."));
