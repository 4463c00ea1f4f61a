import { Button } from "../../../components";
import { openOrTell } from "../../../components/openOrTell";
import { SupportArticle } from "../../../core/application/support";
import { t } from "../../../core/translator";
import { links } from "../../../platform/links";

export const FindCodeHelp = () => {
  const open = () => links.open(SupportArticle.QR_LEARN_MORE_URL);
  return (
    <Button asLink icon="open-in-new" onPress={() => void openOrTell(open)}>
      {t("Help me find a valid QR code.")}
    </Button>
  );
};
