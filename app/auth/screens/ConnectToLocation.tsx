import { Button } from "../../components";
import { t } from "../../core/translator";
import { FindCodeHelp } from "../components/setup/FindCodeHelp";
import { SetupScreen } from "../components/setup/SetupScreen";
import { useOpenStep } from "../components/setup/useOpenStep";

/** Set-up without an account: with a location's code, typed or scanned. */
export const ConnectToLocation = () => {
  const openStep = useOpenStep();
  return (
    <SetupScreen
      needsConnection
      title={t("Connect to a location")}
      text={t("Each location has a code for new devices. An admin can show it to you.")}
      onBack={() => openStep("INTRODUCTION")}
      footer={
        <>
          <Button size="large" icon="qrcode-scan" onPress={() => openStep("REQUIRE_QR_CODE")}>
            {t("Scan QR code")}
          </Button>
          <Button size="large" outlined onPress={() => openStep("REQUIRE_MANUAL_LOCATION_CODE")}>
            {t("Enter the location code")}
          </Button>
        </>
      }
    >
      <FindCodeHelp />
    </SetupScreen>
  );
};
