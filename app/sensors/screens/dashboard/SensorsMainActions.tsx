/*
 * Draws the dashboard's refresh button, add button and menu, and checks rights before opening what
 * they lead to. Adding runs through useAddDevice, which goes straight to the first set-up or lets
 * the user pick a kind of device in SensorsActionSheet. The menu switches between list and cards
 * through changeView and opens the other screens as portals. Settings and turning off alerts wait
 * for their permission check before the portal opens.
 */
import { useSelector } from "react-redux";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { IconButton, usePromisePortal } from "../../../components";
import { AnimatableRefreshButton } from "../../../components/AnimatableRefreshButton";
import { MenuButton } from "../../../components/Menu/MenuButton";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { t } from "../../../core/translator";
import { lazyScreen } from "../../../router";
import { selectIsSensorAdmin } from "../../../state/auth/personAuth";
import { isFeatureEnabled, selectFeatureToggleEnabled } from "../../../state/featureToggles";
import { useSensorNavigation } from "../../components/useSensorNavigation";
import { getAdminWarning, selectMayAddDevices, selectMayEditAlerts } from "../../rights";
import { useEnsureMayTurnOff } from "../alertsOff/useEnsureMayTurnOff";
import { type Devices, hasConnectedGateway, isNothingSetUp } from "./devices";
import { VisualAlertDeviceScanner } from "./lights/VisualAlertDeviceScanner";
import { type NewDevice, SensorsActionSheet } from "./SensorsActionSheet";
import type { MainView } from "./useMainView";

/**
 * The import runs when the loader is called, not when this module loads. The screens are named
 * exports, so each loader hands its screen over as "default".
 */
const AlertsHistory = lazyScreen(async () => ({
  default: (await import("../alertHistory/AlertsHistory")).AlertsHistory,
}));
const TurnOffAlertsContainer = lazyScreen(async () => ({
  default: (await import("../alertsOff/TurnOffAlertsContainer")).TurnOffAlertsContainer,
}));
const SensorSettingsContainer = lazyScreen(async () => ({
  default: (await import("../settings/SensorSettingsContainer")).SensorSettingsContainer,
}));

/**
 * When this is true the sheet offers the visual alert device; otherwise that option is hidden.
 */
const selectHasLights = isFeatureEnabled("MOBILE_HIDE_CLOUD_DEVICES", "MOBILE_HIDE_CLOUD_DEVICES_OVERRIDE");
/**
 * When this is true a sensor can be added even though no gateway is connected.
 */
const selectNeedsNoGateway = selectFeatureToggleEnabled("SENSORS_ADD_SENSOR_WITHOUT_GATEWAY");

/** Asks what kind of device to add, and opens its set-up. Where there is no device yet, the first set-up begins. */
const useAddDevice = (devices: Devices | null) => {
  const { showPortal, showPortalAsync } = usePromisePortal();
  const { setupGateway, setupSensor, startSetup } = useSensorNavigation();
  const hasLights = useSelector(selectHasLights);
  const needsNoGateway = useSelector(selectNeedsNoGateway);
  const ensureCanAdd = useEnsureRight(selectMayAddDevices, getAdminWarning());
  // Being a Record over NewDevice, this fails to compile when a new kind of device is added
  // without a way to begin its set-up.
  const begin: Readonly<Record<NewDevice, () => void>> = {
    gateway: setupGateway,
    sensor: setupSensor,
    visualAlert: () => showPortal(VisualAlertDeviceScanner),
  };
  return async () => {
    // Unknown devices end the call before the right is checked, so nobody is asked or warned for
    // nothing.
    if (devices === null || !(await ensureCanAdd())) return;
    if (isNothingSetUp(devices)) return startSetup();
    // With no connected gateway and the toggle off, "sensor" is shown but disabled. Either a
    // connected gateway or the toggle empties the list.
    const { data } = await showPortalAsync(SensorsActionSheet, {
      disabledOptions: needsNoGateway || hasConnectedGateway(devices) ? [] : ["sensor"],
      hiddenOptions: hasLights ? [] : ["visualAlert"],
    });
    // A cancelled sheet brings no data, and then nothing opens.
    if (data) begin[data]();
  };
};

interface Props {
  /** Null until the devices are known. */
  readonly devices: Devices | null;
  readonly changeView: (view: MainView) => void;
  readonly isRefreshing: boolean;
  readonly refresh: () => void;
}

/** The buttons at the right end of the dashboard's bar. */
export const SensorsMainActions = ({ devices, changeView, isRefreshing, refresh }: Props) => {
  const { showPortal } = usePromisePortal();
  // These values only enable or disable the controls. The ensure functions below check again at
  // the press, before anything opens.
  const canAdd = useSelector(selectMayAddDevices);
  const canEditAlerts = useSelector(selectMayEditAlerts);
  const isAdmin = useSelector(selectIsSensorAdmin);
  const ensureCanEditAlerts = useEnsureRight(
    selectMayEditAlerts,
    t("You do not have permission to change alerts."),
  );
  const ensureMayTurnOff = useEnsureMayTurnOff();
  const addDevice = useAddDevice(devices);

  // The portal opens only after the check has resolved to true, so a refusal leaves the dashboard
  // as it was.
  const turnOffAlerts = async () => {
    if (await ensureMayTurnOff()) showPortal(TurnOffAlertsContainer);
  };
  const showSettings = async () => {
    if (await ensureCanEditAlerts()) showPortal(SensorSettingsContainer);
  };
  return (
    <>
      <AnimatableRefreshButton isRefreshing={isRefreshing} onRefreshPress={refresh} iconSize={24} />
      <IconButton
        iconName="plus"
        accessibilityLabel={t("Add")}
        disabled={!canAdd || devices === null}
        onPress={() => void addDevice()}
      />
      <MenuButton
        type="BOTTOM_SHEET"
        options={[
          { text: t("List view"), iconName: "menu", onPress: () => changeView("LIST") },
          { text: t("Card view"), iconName: "card-outline", onPress: () => changeView("CARD") },
          { text: t("Alert history"), iconName: "bell-outline", onPress: () => showPortal(AlertsHistory) },
          ...(isFlagEnabled("TURN_OFF_ALERTS")
            ? [
                {
                  text: t("Turn off alerts"),
                  iconName: "bell-off-outline",
                  disabled: !isAdmin,
                  // "void" drops the promise, as the menu expects no result from onPress.
                  onPress: () => void turnOffAlerts(),
                } as const,
              ]
            : []),
          // Undefined while the devices are not known. The entry shows meanwhile, so that an open menu doesn't change.
          ...(devices?.sensors.length !== 0
            ? [
                {
                  text: t("Settings"),
                  iconName: "cog",
                  disabled: !canEditAlerts,
                  onPress: () => void showSettings(),
                } as const,
              ]
            : []),
        ]}
      />
    </>
  );
};
