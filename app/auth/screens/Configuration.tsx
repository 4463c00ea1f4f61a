import { useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button, TextInput } from "../../components";
import { type RadioOption, RadioButtons } from "../../components/RadioButtons";
import { t } from "../../core/translator";
import { ConnectionSteps } from "../components/ConnectionSteps";
import { SetupScreen } from "../components/SetupScreen";
import { useOpenStep } from "../components/useOpenStep";
import { selectDeviceConfiguration } from "../state/actions";
import { selectLocationAccess, selectPersonalAccess } from "../state/locationAccess";
import { DeviceMode } from "../state/types";

const MANY = 8;

const deviceModes = (): readonly RadioOption<DeviceMode>[] => [
  {
    value: DeviceMode.Shared,
    label: t("Shared device"),
    details: t("For everybody at the location. People sign in with their PIN."),
    icon: "tablet",
  },
  {
    value: DeviceMode.Personal,
    label: t("My own device"),
    details: t("You stay signed in."),
    icon: "cellphone",
  },
];

/** Which of the account's locations, and how the device is used there. */
export const Configuration = () => {
  const dispatch = useDispatch();
  const openStep = useOpenStep();
  const groups = useSelector(selectLocationAccess) ?? [];
  const userId = useSelector(selectPersonalAccess)?.authInfo.user?.id;

  const locations = groups
    .flatMap((group) => group.locations)
    .map(({ authCode, locationName }) => ({ value: authCode, label: locationName }))
    .toSorted((one, other) => one.label.localeCompare(other.label, undefined, { numeric: true }));
  const [code, setCode] = useState(locations.length === 1 ? (locations[0]?.value ?? null) : null);
  const [mode, setMode] = useState<DeviceMode>(DeviceMode.Shared);
  const [search, setSearch] = useState("");
  const shown = locations.filter(
    ({ value, label }) => value === code || label.toLowerCase().includes(search.trim().toLowerCase()),
  );

  return (
    <ConnectionSteps>
      <SetupScreen
        needsConnection
        title={t("Choose a location")}
        onBack={() => openStep("REQUIRE_CREDENTIALS")}
        footer={
          <Button
            size="large"
            disabled={code === null}
            onPress={() => code !== null && dispatch(selectDeviceConfiguration(mode, code, userId))}
          >
            {t("Continue")}
          </Button>
        }
      >
        {locations.length > MANY && <TextInput label={t("Search")} value={search} onChangeText={setSearch} />}
        <RadioButtons accessibilityLabel={t("Location")} data={shown} value={code} onValueChange={setCode} />
        {/* Without a person there is nobody whom the device could belong to. */}
        {userId && (
          <RadioButtons
            accessibilityLabel={t("Use of the device")}
            data={deviceModes()}
            value={mode}
            onValueChange={setMode}
          />
        )}
      </SetupScreen>
    </ConnectionSteps>
  );
};
