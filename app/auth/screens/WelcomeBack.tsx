import { useEffect, useState } from "react";
import { useDispatch } from "react-redux";
import { Button, Loader } from "../../components";
import { RadioButtons } from "../../components/RadioButtons";
import { t } from "../../core/translator";
import { type LocationOption, getStoredLocations } from "../../credentials/storedLocations";
import { chooseLocation } from "../../state/auth/storedLocations";
import { SetupScreen } from "../components/setup/SetupScreen";

/** The device knows several locations and has left the one that it was at. */
export const WelcomeBack = () => {
  const dispatch = useDispatch();
  const [locations, setLocations] = useState<readonly LocationOption[] | null>(null);
  const [locationId, setLocationId] = useState<string | null>(null);

  useEffect(() => {
    let isGone = false;
    void getStoredLocations().then((options) => {
      if (isGone) return;
      setLocations(
        options.toSorted((one, other) => one.label.localeCompare(other.label, undefined, { numeric: true })),
      );
      if (options.length === 1) setLocationId(options[0]?.value ?? null);
    });
    return () => void (isGone = true);
  }, []);

  return (
    <SetupScreen
      isForm
      title={t("Welcome back.")}
      text={t("Select one of the locations connected with this device to continue.")}
      footer={
        <>
          <Button size="large" type="green" onPress={() => dispatch(chooseLocation(locationId))}>
            {t("Continue")}
          </Button>
          <Button asLink onPress={() => dispatch(chooseLocation(null))}>
            {t("Add Location")}
          </Button>
        </>
      }
    >
      {locations ? (
        <RadioButtons
          accessibilityLabel={t("Location")}
          data={locations}
          value={locationId}
          onValueChange={setLocationId}
        />
      ) : (
        <Loader delay={300} />
      )}
    </SetupScreen>
  );
};
