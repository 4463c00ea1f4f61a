import { useDispatch, useSelector } from "react-redux";
import { Button, usePromisePortal } from "../../../components";
import { attempt } from "../../../core/async/attempt";
import { STORAGE_KEY } from "../../../core/storageKeys";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { keyValue } from "../../../platform/keyValue";
import { selectLocationId } from "../../../state/auth/deviceAuth";
import { selectStoredLocations, switchToLocation } from "../../../state/auth/storedLocations";
import { StoredLocationsDrawer } from "../StoredLocationsDrawer";

export const selectHasOtherLocations = (state: State): boolean =>
  selectStoredLocations(state).some(({ locationId }) => locationId !== selectLocationId(state));

/** Leads from a location that can't be used now to the device's others, if it has any. */
export const OtherLocationsButton = ({ outlined }: { readonly outlined?: boolean }) => {
  const dispatch = useDispatch();
  const { showPortal } = usePromisePortal();
  const hasOthers = useSelector(selectHasOtherLocations);
  if (!hasOthers) return null;
  const open = async (locationId: string) => {
    // The present location may have been opened for one of its work orders, which no other one has.
    await attempt("WAIT_FOR_SYNC_DOWN_NOT_FORGOTTEN", () =>
      keyValue.remove(STORAGE_KEY.WAIT_FOR_SYNC_DOWN_AFTER_START_UP),
    );
    dispatch(switchToLocation(locationId));
  };
  const choose = () => showPortal(StoredLocationsDrawer, { onPress: (id) => void open(id) });
  return (
    <Button size="large" outlined={outlined} onPress={choose}>
      {t("Go to another location")}
    </Button>
  );
};
