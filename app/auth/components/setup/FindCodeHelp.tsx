import { Button } from "../../../components";
import { useWebView } from "../../../components/WebView/useWebView";
import { SupportArticle } from "../../../core/application/support";
import { t } from "../../../core/translator";

export const FindCodeHelp = () => {
  const openWebView = useWebView();
  return (
    <Button asLink onPress={() => openWebView(SupportArticle.QR_LEARN_MORE_URL)}>
      {t("Help me find a valid QR code.")}
    </Button>
  );
};
