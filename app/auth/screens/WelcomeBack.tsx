import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch } from "react-redux";
import { Button, Loader } from "../../components";
import { SingleSelectRadioButtons } from "../../components/RadioButtons";
import { t } from "../../core/translator";
import { type LocationOption, getStoredLocations } from "../../credentials/storedLocations";
import { chooseLocation } from "../../state/auth/storedLocations";
import { SetupScreen } from "../components/setup/SetupScreen";

const RADIO_BUTTON_HEIGHT = 60;
const MAX_RADIO_BUTTON_CONTAINER_HEIGHT = 300;

/** Offers the device's stored locations when it is at none of them. */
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
        <View
          style={{
            height: Math.min(locations.length * RADIO_BUTTON_HEIGHT, MAX_RADIO_BUTTON_CONTAINER_HEIGHT),
          }}
        >
          <SingleSelectRadioButtons
            accessibilityLabel={t("Location")}
            data={locations}
            value={locationId}
            onValueChange={setLocationId}
            radioButtonContainerStyle={styles.row}
          />
        </View>
      ) : (
        <Loader delay={300} />
      )}
    </SetupScreen>
  );
};

// Slightly lower rows, so that the last visible one is cut off when there are more: people see that they can scroll.
const styles = StyleSheet.create({ row: { minHeight: RADIO_BUTTON_HEIGHT - 6 } });
