import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { type AppTheme, Button, ListItem, useDynamicStyleSheet, usePromisePortal } from "../../components";
import { SectionalSelectDrawer } from "../../components/SelectDrawer";
import { SpecialSelectGroup } from "../../components/SpecialSelectGroup";
import { t } from "../../core/translator";
import { DeviceMode, selectDeviceConfiguration } from "../../state/auth/deviceAuth";
import { selectStoredLocations } from "../../state/auth/storedLocations";
import { ConnectionSteps } from "../components/setup/ConnectionSteps";
import { SetupScreen } from "../components/setup/SetupScreen";
import { useOpenStep } from "../components/setup/useOpenStep";
import { type AccessibleLocation, selectLocationAccess, selectPersonalAccess } from "../state/locationAccess";
import { selectIsAdminFromAuth } from "../state/selectIsAdminFromAuth";

/** Sorts "Store 9" before "Store 10". */
const byName = (one: AccessibleLocation, other: AccessibleLocation): number =>
  one.locationName.localeCompare(other.locationName, undefined, { numeric: true });

/** Asks for the location, and whether the device is shared or belongs to one person. */
export const Configuration = () => {
  const dispatch = useDispatch();
  const openStep = useOpenStep();
  const styles = useDynamicStyleSheet(sheet);
  const { showPortalAsync } = usePromisePortal();
  const groups = useSelector(selectLocationAccess) ?? [];
  const { user, companyId } = useSelector(selectPersonalAccess)?.authInfo ?? {};
  const userId = user?.id;
  const isAdmin = useSelector(selectIsAdminFromAuth);
  // If the person's rights are unknown, the device isn't set up for an employee, since that can't be changed later.
  const isEmployee = companyId !== undefined && !isAdmin;
  const stored = useSelector(selectStoredLocations);
  // Only a shared device is given further locations.
  const canBeShared = !isEmployee || stored.length > 0;

  const locations = groups.flatMap((group) => group.locations);
  const [code, setCode] = useState(locations.length === 1 ? (locations[0]?.authCode ?? null) : null);
  const [mode, setMode] = useState<DeviceMode>(DeviceMode.Shared);
  const chosen = locations.find(({ authCode }) => authCode === code);

  const choose = async () => {
    const sections = groups.map((group) => ({
      data: group.locations.toSorted(byName).map(({ authCode, locationName }) => ({
        value: authCode,
        label: locationName,
        details: stored.some((location) => location.locationName === locationName)
          ? t("Connected with this device already")
          : undefined,
      })),
    }));
    const title = t("Locations");
    const { data } = await showPortalAsync(SectionalSelectDrawer<string>, {
      sections,
      selected: code,
      title,
      searchable: true,
    });
    if (data) setCode(data.value);
  };

  const shared = {
    value: DeviceMode.Shared,
    label: t("Shared device"),
    description: t("For everybody at the location. People log in with their PIN."),
    icon: "tablet",
  } as const;
  const own = {
    value: isEmployee ? DeviceMode.Employee : DeviceMode.Personal,
    label: t("My own device"),
    description: t("You stay signed in."),
    icon: "cellphone",
  } as const;
  return (
    <ConnectionSteps>
      <SetupScreen
        isForm
        needsConnection
        title={t("Set up this device")}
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
        <View style={styles.location}>
          <ListItem
            left="store"
            title={chosen?.locationName ?? t("Choose a location")}
            right={locations.length > 1 ? undefined : null}
            onPress={locations.length > 1 ? () => void choose() : undefined}
          />
        </View>
        {/* Only somebody who has signed in can own the device. */}
        {userId && (
          <SpecialSelectGroup
            accessibilityLabel={t("Use of the device")}
            value={mode}
            onValueChange={setMode}
            items={canBeShared ? [shared, own] : [own]}
          />
        )}
      </SetupScreen>
    </ConnectionSteps>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    location: { overflow: "hidden", borderWidth: 1, borderRadius: 8, borderColor: colors.border },
  });
