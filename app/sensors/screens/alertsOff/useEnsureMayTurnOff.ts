import { useEnsureRight } from "../../../auth/useEnsureRight";
import { t } from "../../../core/translator";
import { selectMayTurnOffAlerts } from "../../rights";

/**
 * Makes sure that somebody may turn alerts off and on. Call it when a form for that opens, and again when it is saved.
 */
export const useEnsureMayTurnOff = (): (() => Promise<boolean>) =>
  useEnsureRight(selectMayTurnOffAlerts, t("Your role doesn't allow you to turn alerts off or on."));
