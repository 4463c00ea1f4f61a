import { useAuth } from "../../auth/components/AuthProvider";
import { Button, EmptyState, Icon, useAppTheme } from "../../components";
import { t } from "../../core/translator";

/** Shown to people who may not see the sensors, and to those who are not signed in. */
export const SensorsLocked = () => {
  const { isAuthed, login } = useAuth();
  const { colors } = useAppTheme();
  if (isAuthed)
    return (
      <EmptyState
        img="lock-outline"
        header={t("Sensors Locked.")}
        caption={t("You do not have permission to view Sensors.")}
      />
    );
  return (
    <EmptyState
      img="lock-outline"
      header={t("Sensors Locked.")}
      caption={t("You must first log in with your PIN to view Sensors.")}
    >
      <Button onPress={() => void login()} style={{ gap: 12 }}>
        {t("Log in with PIN")}
        <Icon name="arrow-right" size={16} color={colors.white1} />
      </Button>
    </EmptyState>
  );
};
