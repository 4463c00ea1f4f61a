import { Button } from "../../components";
import { t } from "../../core/translator";
import { SetupScreen } from "../components/setup/SetupScreen";
import { useOpenStep } from "../components/setup/useOpenStep";

export const NoLocations = () => {
  const openStep = useOpenStep();
  return (
    <SetupScreen
      title={t("No locations")}
      text={t(
        "Your account may not connect a device to any location. Ask an admin for access, or for a location code.",
      )}
      onBack={() => openStep("REQUIRE_CREDENTIALS")}
      footer={
        <>
          <Button size="large" onPress={() => openStep("CONNECT_TO_LOCATION")}>
            {t("Enter a location code")}
          </Button>
          <Button asLink onPress={() => openStep("REQUIRE_CREDENTIALS")}>
            {t("Use another account")}
          </Button>
        </>
      }
    />
  );
};
