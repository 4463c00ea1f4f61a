import { Button } from "../../components";
import { t } from "../../core/translator";
import { FindCodeHelp } from "../components/setup/FindCodeHelp";
import { SetupScreen } from "../components/setup/SetupScreen";
import { useOpenStep } from "../components/setup/useOpenStep";

export const QrCodeInvalid = () => {
  const openStep = useOpenStep();
  return (
    <SetupScreen
      needsConnection
      isRefusal
      title={t("Unable to connect.")}
      text={t(
        "The one-time-use QR code you scanned has already been used, expired, or is invalid. Scan another code.",
      )}
      onBack={() => openStep("INTRODUCTION")}
      footer={
        <>
          <Button size="large" type="green" icon="qrcode-scan" onPress={() => openStep("REQUIRE_QR_CODE")}>
            {t("Scan QR code")}
          </Button>
          <Button asLink onPress={() => openStep("REQUIRE_MANUAL_LOCATION_CODE")}>
            {t("Enter the location code")}
          </Button>
        </>
      }
    >
      <FindCodeHelp />
    </SetupScreen>
  );
};
