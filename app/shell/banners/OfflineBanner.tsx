import { useSelector } from "react-redux";
import { Button, type PopupProps, useAppTheme, usePromisePortal } from "../../components";
import { BottomBanner } from "../../components/BottomBanner";
import { Modal } from "../../components/Modal";
import { t } from "../../core/translator";
import { selectDevicePreferences } from "../../state/settings/selectors";
import { selectIsDeviceOnline, selectServerStatus, UNREACHABLE } from "../../state/syncInfo";

const ICON = "cloud-off-outline";

export const OfflineBanner = () => {
  const { colors } = useAppTheme();
  const { showPortal } = usePromisePortal();
  const isWanted = useSelector(selectDevicePreferences).banner.offline.visible;
  const isOffline = !useSelector(selectIsDeviceOnline);
  const isUnreachable = useSelector(selectServerStatus) === UNREACHABLE;
  if (!isWanted || !(isOffline || isUnreachable)) return null;
  return (
    <BottomBanner
      icon={ICON}
      text={t("You’re offline.")}
      backgroundColor={colors.gray200}
      style={{ borderTopWidth: 1, borderTopColor: colors.gray400 }}
      onPress={() => showPortal(OfflineModal)}
    />
  );
};

const OfflineModal = ({ open, cancel }: PopupProps) => (
  <Modal visible={open} onDismiss={cancel}>
    <Modal.Header icon={ICON} title={t("You’re offline.")} />
    <Modal.TextContent
      text={t(
        "You can continue working and using the app. Data will sync when you reconnect to the internet.",
      )}
    />
    <Modal.Footer>
      <Button asLink onPress={cancel}>
        {t("OK, got it")}
      </Button>
    </Modal.Footer>
  </Modal>
);
