import { Button, type PopupProps, useAppTheme } from "../../components";
import { Modal } from "../../components/Modal";
import { useWebView } from "../../components/WebView/useWebView";
import { SupportArticle } from "../../core/application/support";
import { t } from "../../core/translator";
import { useSupportArticles } from "../../help/withSupportArticles";

interface ModalProps extends PopupProps {
  readonly pastDate: boolean;
  readonly dismissBanner: () => void;
}

export const UnsupportedModal = ({ open, cancel, pastDate, dismissBanner }: ModalProps) => {
  const { colors } = useAppTheme();
  const openWebView = useWebView();
  const { DEVICE_RECOMMENDATIONS: article } = useSupportArticles("DEVICE_RECOMMENDATIONS");
  const showDevices = () => {
    cancel();
    if (article) article.open();
    else openWebView(SupportArticle.RECOMMENDED_DEVICES_URL);
  };
  const dismiss = () => {
    cancel();
    dismissBanner();
  };
  return (
    <Modal visible={open} onDismiss={cancel}>
      <Modal.Header icon="alert-rhombus" title={t("Version Warning")} textColor={colors.error} />
      <Modal.TextContent
        text={
          pastDate
            ? t("Support for this IOS version has ended. This device will no longer receive updates.")
            : t(
                "Support for this IOS version will end on October 31, 2024. This device will no longer receive updates past that date.",
              )
        }
      />
      <Modal.Footer>
        <Button asLink onPress={showDevices}>
          {t("Recommend Devices")}
        </Button>
        <Button onPress={dismiss}>{t("Dismiss")}</Button>
      </Modal.Footer>
    </Modal>
  );
};
