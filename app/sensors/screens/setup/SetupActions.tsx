/*
 * Supplies the buttons for the top bar of the setup pages: refresh on each page that shows
 * buttons, and editing, replacing, deleting and the temperature scale on the details page.
 * Replacing and editing are mere changes of the setup, reported through onChange and carried out
 * by SetupContent. Deleting runs from here: the dialog asks, the mutation deactivates the sensor,
 * and onDeleted leaves the page.
 */
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { IconButton, usePromisePortal } from "../../../components";
import { AnimatableRefreshButton } from "../../../components/AnimatableRefreshButton";
import { MenuButton } from "../../../components/Menu";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { logSensors } from "../../../core/logging";
import { t } from "../../../core/translator";
import { SyncSubscriptionRegistry, useSave } from "../../../graphql/client";
import { useHistory, useIsStillHere } from "../../../router";
import type { TemperatureScale } from "../../constants";
import { SENSOR_PHOTOS } from "../../paths";
import { selectMayAddDevices, selectMayRenameDevices } from "../../rights";
import type { SetupActions_online_Mutation } from "./__generated__/SetupActions_online_Mutation.graphql";
import { DeleteSensorDialog } from "./DeleteSensorDialog";
import type { Setup } from "./setup";

/**
 * The answer carries the id together with isActive, so Relay can update the sensor it already
 * holds. SetupContent counts a sensor as added only while it is active.
 */
const deactivateSensorZone = graphql`
  mutation SetupActions_online_Mutation($input: DeactivateSensorZoneInput!) {
    deactivateSensorZone(input: $input) {
      sensorDevice {
        id
        isActive
      }
    }
  }
`;

interface Props {
  readonly setup: Setup;
  readonly sensorName: string;
  readonly isRefreshing: boolean;
  readonly scale: TemperatureScale;
  readonly onScaleChange: (scale: TemperatureScale) => void;
  readonly onChange: (changes: Partial<Setup>) => void;
  readonly onDeleted: () => void;
}

/** The buttons in the bar of a sensor's page. */
export const SetupActions = ({
  setup: { page, sensorId, isEditing },
  sensorName,
  isRefreshing,
  scale,
  onScaleChange,
  onChange,
  onDeleted,
}: Props) => {
  const { showPortalAsync } = usePromisePortal();
  const history = useHistory();
  const isStillHere = useIsStillHere();
  const mayAdd = useSelector(selectMayAddDevices);
  const mayRename = useSelector(selectMayRenameDevices);
  // Checks the same right that decides whether the menu offers deletion, but as part of the save.
  const ensureMayDelete = useEnsureRight(
    selectMayAddDevices,
    t("Only people who manage sensors can delete them."),
  );
  const { save: deleteSensor, isSaving } = useSave(
    async (commit, sensorDeviceId: string) => {
      // A failed commit throws, so neither the success message nor onDeleted is reached.
      await commit<SetupActions_online_Mutation>({
        mutation: deactivateSensorZone,
        variables: { sensorDeviceId },
      });
      SnackbarManager.show(t("%{name} was deleted.", { name: sensorName }));
      // Asked after the wait, because the person may have moved on meanwhile. The message above
      // still appears, but leaving would then take them away from another page.
      if (isStillHere()) onDeleted();
    },
    {
      ensure: ensureMayDelete,
      event: "SENSOR_NOT_DELETED",
      text: t("The sensor could not be deleted. It still reports."),
      log: logSensors,
      isTap: true,
    },
  );
  // The save starts after the dialog has been answered, so closing it costs nothing.
  const askAndDelete = async () => {
    const { cancelled, data } = await showPortalAsync(DeleteSensorDialog);
    if (cancelled) return;
    // Choosing to replace deletes nothing: it opens the same page as the menu's own entry, and the
    // sensor stays active until that is done.
    if (data === "REPLACE") onChange({ page: "REPLACE" });
    else await deleteSensor(sensorId);
  };

  // The replacement page and the name editor get no buttons. This return has to stay below the
  // hooks, as React needs them to run in the same order on every render.
  if (page === "REPLACE" || isEditing) return null;
  // Builds a menu entry that works like a radio button: of the two scales, the one equal to the
  // current scale is checked.
  const scaleOption = (text: string, value: TemperatureScale) => ({
    text,
    isChecked: value === scale,
    iconName: "check" as const,
    // An unseen icon keeps the place, so that all texts are in line.
    iconColor: value === scale ? undefined : "transparent",
    // Goes to the state in SetupContent, which hands the new scale to both the menu and the
    // details page.
    onPress: () => onScaleChange(value),
  });
  // While a deletion runs, the refresh icon turns as it does for a query. Adding a sensor shows
  // this button alone, since the rest is tied to "DETAILS".
  return (
    <>
      <AnimatableRefreshButton
        iconSize={24}
        isRefreshing={isRefreshing || isSaving}
        onRefreshPress={() => SyncSubscriptionRegistry.askServerAgain()}
      />
      {page === "DETAILS" && (
        <>
          {mayRename && (
            <IconButton
              iconName="pencil"
              accessibilityLabel={t("Edit name")}
              onPress={() => onChange({ isEditing: true })}
            />
          )}
          <MenuButton
            options={[
              ...(mayAdd
                ? [
                    {
                      text: t("Replace"),
                      iconName: "swap-horizontal" as const,
                      // Needs no dialog, unlike deletion, as the replacement page can be
                      // cancelled.
                      onPress: () => onChange({ page: "REPLACE" }),
                    },
                    {
                      text: t("Delete"),
                      iconName: "delete" as const,
                      onPress: () => void askAndDelete(),
                      trailingDivider: true,
                    },
                  ]
                : []),
              ...(isFlagEnabled("SENSOR_PHOTOS")
                ? [
                    {
                      text: t("Sensor Photos"),
                      iconName: "camera" as const,
                      onPress: () => history.push(SENSOR_PHOTOS),
                      trailingDivider: true,
                    },
                  ]
                : []),
              scaleOption(t("Celsius"), "CELSIUS"),
              scaleOption(t("Fahrenheit"), "FAHRENHEIT"),
            ]}
          />
        </>
      )}
    </>
  );
};
