import { Button, type PopupProps, useAppTheme } from "../../components";
import { AppSettingsButton } from "../../components/AppSettingsButton";
import { Modal } from "../../components/Modal";
import { useIsForAll } from "../../components/portal/PromisePortal";
import { t } from "../../core/translator";

export const LowStorageDialog = ({ open, cancel }: PopupProps) => {
  useIsForAll();
  const { colors } = useAppTheme();
  return (
    <Modal visible={open} onDismiss={cancel}>
      <Modal.Header icon="alert" iconColor={colors.yellow500} title={t("Low system storage")} />
      <Modal.TextContent
        text={t("This device is running low on available storage. You can manage your storage in Settings.")}
      />
      <Modal.Footer>
        <Button asLink onPress={cancel}>
          {t("Dismiss")}
        </Button>
        <AppSettingsButton asLink />
      </Modal.Footer>
    </Modal>
  );
};
