import { useEnsureRight } from "../../../auth/useEnsureRight";
import { t } from "../../../core/translator";
import { SensorsPermission } from "../../../state/auth/permissions";
import { selectHasSensorsPermission, selectIsSensorAdmin } from "../../../state/auth/personAuth";

/** Asked when a form opens that switches alerts off or on, and again when it is saved. */
export const useEnsureMayTurnOff = (): (() => Promise<boolean>) =>
  useEnsureRight(
    (state) =>
      selectIsSensorAdmin(state) || selectHasSensorsPermission(state, SensorsPermission.TURN_OFF_ALERTS),
    t("Your role doesn't allow you to turn alerts off or on."),
  );
