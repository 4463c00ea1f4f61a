/*
 * Returns a function that takes a work order to one of three ends. At the current location it
 * changes the route; at another location stored on the device it leaves the path for the next
 * start and switches; otherwise it shows a notice that names the location.
 */
import { useDispatch, useSelector } from "react-redux";
import { mayLeaveLocation } from "../../auth/mayLeaveLocation";
import { usePromisePortal } from "../../components";
import { AlertModal } from "../../components/AlertModal";
import { openOrTell } from "../../components/openOrTell";
import { getId } from "../../core/globalId";
import { STORAGE_KEY } from "../../core/storageKeys";
import { t } from "../../core/translator";
import { WORK_ORDER_INSTANCES, withId } from "../../items/navigation/paths";
import { keyValue } from "../../platform/keyValue";
import { useHistory } from "../../router";
import { selectIsPersonalOrEmployeeDevice, selectLocationId } from "../../state/auth/deviceAuth";
import { selectStoredLocations, switchToLocation } from "../../state/auth/storedLocations";

interface LocatedWorkOrder {
  readonly id: string;
  readonly location?: { readonly id: string; readonly name?: string | null } | null;
}

/** Opens a work order at its location, if this device is connected to that. */
export const useOpenWorkOrder = () => {
  const history = useHistory();
  const dispatch = useDispatch();
  const { showPortal } = usePromisePortal();
  const currentLocationId = useSelector(selectLocationId);
  const storedLocations = useSelector(selectStoredLocations);
  // Nobody can add a location to their own device.
  const isOwnDevice = useSelector(selectIsPersonalOrEmployeeDevice);

  return ({ id, location }: LocatedWorkOrder): void => {
    const path = withId(WORK_ORDER_INSTANCES, id);
    // The stored and current locations are compared by plain id, so the global id is unpacked
    // first. A work order without a location is treated as being here.
    const locationId = getId(location?.id);
    if (locationId === null || locationId === currentLocationId) return history.push(path);
    if (!storedLocations.some((stored) => stored.locationId === locationId)) {
      const values = { locationName: location?.name ?? "" };
      return showPortal(AlertModal, {
        title: t("Work order is in another location."),
        text: isOwnDevice
          ? t("This work order is in %{locationName}. Log in on a device there in order to view it.", values)
          : t(
              "This work order is in %{locationName}. You will need to connect to this location in order to view it.",
              values,
            ),
        dismissText: t("OK, got it"),
      });
    }
    void openOrTell(async () => {
      // Asked before anything is written, so a refusal leaves no flag or path behind for the next
      // start.
      if (!(await mayLeaveLocation())) return;
      // The writes are awaited before the switch is dispatched. If one fails, the error skips the
      // dispatch and the device stays where it is.
      await keyValue.set(STORAGE_KEY.WAIT_FOR_SYNC_DOWN_AFTER_START_UP, "true");
      // Tells the next start where to go. Each change of the route overwrites it, so the switch has to follow at once.
      await keyValue.set(STORAGE_KEY.NAVIGATION, path);
      dispatch(switchToLocation(locationId));
    });
  };
};
