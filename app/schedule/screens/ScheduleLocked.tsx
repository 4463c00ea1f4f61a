import { useAuth } from "../../auth/components/AuthProvider";
import { Button, EmptyState, Icon, useAppTheme } from "../../components";
import { t } from "../../core/translator";

export const ScheduleLocked = () => {
  const { login } = useAuth();
  const { colors } = useAppTheme();
  return (
    <EmptyState
      icon="calendar-lock"
      header={t("Schedule Locked.")}
      caption={t("You must first log in with your PIN to view the schedule.")}
    >
      <Button onPress={() => void login()} style={{ gap: 12 }}>
        {t("Log in with PIN")}
        <Icon name="arrow-right" size={16} color={colors.white1} />
      </Button>
    </EmptyState>
  );
};
