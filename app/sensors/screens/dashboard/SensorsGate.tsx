import type { ReactNode } from "react";
import { useSelector } from "react-redux";
import { useAuth } from "../../../auth/components/AuthProvider";
import { Button, EmptyState, Icon, useAppTheme } from "../../../components";
import { Page } from "../../../components/Page";
import { t } from "../../../core/translator";
import { useIsOffline } from "../../../graphql/client";
import { NoInternetState } from "../../components/NoInternetState";
import { selectMayViewSensors } from "../../rights";

const SensorsLocked = () => {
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

interface Props {
  readonly title: string;
  /** Of what is opened above a screen. */
  readonly onClose?: () => void;
  readonly children: ReactNode;
}

/** Only the server knows how the sensors are, and it tells not everybody. */
export const SensorsGate = ({ title, onClose, children }: Props) => {
  const isOffline = useIsOffline();
  const canView = useSelector(selectMayViewSensors);
  if (canView && !isOffline) return children;
  return (
    <Page title={title} parent={onClose} scrolls={false}>
      {isOffline ? <NoInternetState /> : <SensorsLocked />}
    </Page>
  );
};
