import { useSelector } from "react-redux";
import { Button, ErrorState } from "../../components";
import { openOrTell } from "../../components/openOrTell";
import {
  makeCallToSupport,
  openEmailSupportLink,
  QUILLONS_SUPPORT_NUMBER,
  QWL_SUPPORT_EMAIL,
  QWL_SUPPORT_NUMBER,
  SUPPORT_EXTENSION,
  SUPPORT_NUMBER,
} from "../../core/application/support";
import { t } from "../../core/translator";
import { selectFeatureToggleEnabled } from "../../state/featureToggles";

/** Shown when lists could not be read: what to try, and whom to ask. */
export const ListErrorState = ({ onRetry }: { readonly onRetry: () => void }) => {
  const isQuillons = useSelector(selectFeatureToggleEnabled(QUILLONS_SUPPORT_NUMBER));
  const number = isQuillons ? QWL_SUPPORT_NUMBER : SUPPORT_NUMBER;
  return (
    <ErrorState
      header={t("Sorry, Kevra has encountered an error.")}
      caption={[
        t(
          "Please try navigating to a different screen and coming back. If that does not work, you might need to force close and re-open the app.",
        ),
        t("If this issue persists, please contact Customer Support"),
      ].join("\n\n")}
      onRetry={onRetry}
    >
      <Button asLink icon="phone-outline" onPress={() => void openOrTell(() => makeCallToSupport(number))}>
        {t("%{number} Ext. %{extension}", { number, extension: SUPPORT_EXTENSION })}
      </Button>
      {isQuillons && (
        <Button
          asLink
          icon="email-outline"
          onPress={() => void openOrTell(() => openEmailSupportLink(QWL_SUPPORT_EMAIL))}
        >
          {QWL_SUPPORT_EMAIL}
        </Button>
      )}
    </ErrorState>
  );
};
