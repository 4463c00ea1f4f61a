import { useAuth } from "../../auth/components/AuthProvider";
import { LoginFirst } from "../../auth/components/LoginFirst";
import { EmptyState } from "../../components";
import { t } from "../../core/translator";

/** Shown to people who may not see the sensors, and to those who are not signed in. */
export const SensorsLocked = () => {
  const state = { img: "lock-outline", header: t("Sensors Locked.") } as const;
  return useAuth().isAuthed ? (
    <EmptyState {...state} caption={t("You do not have permission to view Sensors.")} />
  ) : (
    <LoginFirst isGate {...state} caption={t("You must first log in with your PIN to view Sensors.")} />
  );
};
