import { Button } from "../../../components";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { SupportArticle } from "../../../core/support";
import { t } from "../../../core/translator";
import { links } from "../../../platform/links";

export const FindCodeHelp = () => {
  const open = () =>
    links
      .open(SupportArticle.QR_LEARN_MORE_URL)
      .catch(() => SnackbarManager.show(t("The page could not be opened.")));
  return (
    <Button asLink icon="open-in-new" onPress={() => void open()}>
      {t("Help me find a valid QR code.")}
    </Button>
  );
};
