/*
 * Asks for a login in place of the schedule, which hands this to `OwnArea` as `locked`.
 */
import { LoginFirst } from "../../auth/components/LoginFirst";
import { t } from "../../core/translator";

export const ScheduleLocked = () => (
  <LoginFirst
    isGate
    icon="calendar-lock"
    header={t("Schedule Locked.")}
    caption={t("You must first log in with your PIN to view the schedule.")}
  />
);
