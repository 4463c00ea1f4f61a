import { useEffect, useState } from "react";
import { View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button, type PopupProps, usePromisePortal } from "../../components";
import { BottomSheet } from "../../components/BottomSheet";
import { useKeyboardAway } from "../../components/useKeyboardAway";
import { useStable } from "../../components/useStable";
import { getComparator, SORT_ORDERS } from "../../core/records/comparator";
import { t } from "../../core/translator";
import { useIsOffline } from "../../graphql/client";
import { selectLocationId, selectLocationName } from "../../state/auth/deviceAuth";
import {
  type LocationCredentials,
  selectStoredLocations,
  switchToLocation,
  updateLocations,
} from "../../state/auth/storedLocations";
import { syncInfoSelector, syncManual } from "../../state/syncInfo";
import { DeviceOfflineModal } from "../../sync/components/DeviceOfflineModal";
import { useLastSync } from "../../sync/components/useLastSync";
import { checkHasUnsentAt } from "../../sync/unsent";
import { getLocationFriendlySource } from "../friendlySource";
import { mayLeaveLocation } from "../mayLeaveLocation";
import { StoredLocationsDrawer } from "./StoredLocationsDrawer";
import { useLocationsUpdateChecker } from "./useLocationsUpdateChecker";

interface Props extends PopupProps {
  /** Opens the details about synchronisation. */
  readonly showDetails?: () => void;
}

const SHOWN = 6;
const byLastUse = getComparator(
  ({ accessTimestamp }: LocationCredentials) => accessTimestamp ?? 0,
  SORT_ORDERS.DESCENDING,
);

/** Shows the present location and when it was last synchronised, and leads to the device's other locations. */
export const LocationsBottomSheet = ({ showDetails, open, cancel }: Props) => {
  const dispatch = useDispatch();
  const { showPortal } = usePromisePortal();
  const currentId = useSelector(selectLocationId);
  const currentName = useSelector(selectLocationName);
  const locations = useSelector(selectStoredLocations);
  const { syncingManually } = useSelector(syncInfoSelector);
  const syncTime = useLastSync();
  const isOffline = useIsOffline();
  // Shows the stored names at once, and changed ones when the server has answered.
  useLocationsUpdateChecker();
  useKeyboardAway();

  const current = locations.find(({ locationId }) => locationId === currentId);
  const others = locations.filter((location) => location !== current).toSorted(byLastUse);
  const shown = others.slice(0, SHOWN);
  /** Ids of the locations whose entries wait on this device. */
  const [waiting, setWaiting] = useState<readonly string[]>([]);
  const findWaiting = useStable(async () => {
    const found: string[] = [];
    for (const { locationId } of shown) if (await checkHasUnsentAt(locationId)) found.push(locationId);
    setWaiting(found);
  });
  useEffect(() => void findWaiting(), [findWaiting]);
  const switchTo = async (locationId: string) => {
    if (await mayLeaveLocation()) dispatch(switchToLocation(locationId));
  };

  const sync = () => {
    if (isOffline) return showPortal(DeviceOfflineModal);
    dispatch(syncManual());
    dispatch(updateLocations());
  };
  return (
    <BottomSheet
      visible={open}
      onClose={cancel}
      accessibilityLabel={t("Locations")}
      overlayAccessibilityLabel={t("Close")}
      renderHeader={() => (
        <BottomSheet.Header
          borderless={others.length === 0}
          left={
            <BottomSheet.Action
              icon="store"
              title={current?.locationName ?? currentName ?? ""}
              subtitle={syncingManually ? t("Syncing...") : t("Last Sync: %{syncTime}", { syncTime })}
            />
          }
        >
          <BottomSheet.ButtonRow
            buttonDefs={[
              ...(showDetails ? [{ children: t("Details"), outlined: true, onPress: showDetails }] : []),
              { children: t("Sync Now"), type: "green", loading: syncingManually, onPress: sync },
            ]}
          />
        </BottomSheet.Header>
      )}
      renderContent={() => (
        <View>
          {shown.map((location) => (
            <BottomSheet.RowItem
              key={location.locationId}
              iconName="store"
              text={location.locationName}
              description={
                waiting.includes(location.locationId)
                  ? t("Waiting to be sent")
                  : getLocationFriendlySource(location)
              }
              onPress={() => void switchTo(location.locationId)}
            />
          ))}
          {locations.length > SHOWN && (
            <Button
              asLink
              onPress={() => showPortal(StoredLocationsDrawer, { onPress: switchTo, searchVisible: true })}
            >
              {t("See all %{storedLocationsCount} locations", { storedLocationsCount: locations.length })}
            </Button>
          )}
        </View>
      )}
    />
  );
};
