/*
 * Shows the stored locations as a searchable list, grouped under headings, and switches between
 * them. The stored locations come from the Redux store, and the search text is local state; both
 * go through getStoredLocationsGrouped on each render to give the sections. Opening or adding a
 * location first asks mayLeaveLocation and dispatches only after a yes. Further actions on a row
 * open in a sheet.
 */
import { useState } from "react";
import { SectionList, StyleSheet } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { useLocationsUpdateChecker } from "../../auth/components/useLocationsUpdateChecker";
import { useOwnSearch } from "../../auth/components/useOwnSearch";
import { mayLeaveLocation } from "../../auth/mayLeaveLocation";
import {
  type AppTheme,
  Divider,
  EmptyState,
  ROWS_COLUMN,
  Text,
  useDynamicStyleSheet,
  usePromisePortal,
} from "../../components";
import { FAB } from "../../components/FAB";
import { Page } from "../../components/Page";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { SETTINGS_ROOT } from "../../router/paths";
import { selectIsPersonalOrEmployeeDevice, selectLocationId } from "../../state/auth/deviceAuth";
import { MODIFY_LOCATION } from "../../state/auth/permissions";
import { currentUserHasPermission } from "../../state/auth/personAuth";
import { addLocation, selectStoredLocations, switchToLocation } from "../../state/auth/storedLocations";
import { LocationActionsSheet } from "../components/locations/LocationActionsSheet";
import { type ChosenLocation, LocationRow } from "../components/locations/LocationRow";
import { getStoredLocationsGrouped } from "../storedLocationGroups";

/** Lists the locations of this device. People can open, add and leave them here. */
const Locations = () => {
  const dispatch = useDispatch();
  const { showPortal } = usePromisePortal();
  const styles = useDynamicStyleSheet(sheet);
  const [searchText, setSearchText] = useState("");
  const { ref } = useOwnSearch(setSearchText);
  const openId = useSelector(selectLocationId);
  const storedLocations = useSelector(selectStoredLocations);
  // Personal and employee devices get no button for adding a location.
  const canAddLocation = !useSelector(selectIsPersonalOrEmployeeDevice);
  // Without this permission the rows get no onActionPress, so the actions sheet cannot be opened
  // from here.
  const canModifyLocation = useSelector((state: State) => currentUserHasPermission(state, MODIFY_LOCATION));
  // Shows the stored names at once, and updates those that have changed at the server.
  useLocationsUpdateChecker();

  // The comparison comes first, so a press on the location that is already open neither asks
  // anything nor dispatches. For another one, mayLeaveLocation must have answered before the
  // switch, since the switch leaves the current location.
  const open = async (locationId: string) => {
    if (locationId !== openId && (await mayLeaveLocation())) dispatch(switchToLocation(locationId));
  };
  // Adding leaves the current location too, so it needs the same consent as opening another one.
  const add = async () => {
    if (await mayLeaveLocation()) dispatch(addLocation());
  };
  // Translates the row's names for id and name into the props of the sheet. The chosen location is
  // passed along, so it need not be the open one.
  const showActions = ({ locationId, locationName }: ChosenLocation) =>
    showPortal(LocationActionsSheet, {
      selectedLocationId: locationId,
      selectedLocationName: locationName,
    });
  // The page itself must not scroll, because the SectionList does. Inside another scroll view of
  // the same direction the list could not tell which rows are visible, and its sticky headings
  // would not work. The empty state appears when grouping and search leave no section.
  return (
    <Page
      title={t("Locations")}
      parent={SETTINGS_ROOT}
      onSearch={setSearchText}
      search={{ ref }}
      scrolls={false}
    >
      <SectionList
        sections={getStoredLocationsGrouped(storedLocations, searchText)}
        keyExtractor={({ locationId }) => locationId}
        stickySectionHeadersEnabled
        renderSectionHeader={({ section: { title } }) => (
          <Text variant="subtitle1" style={styles.company}>
            {title}
          </Text>
        )}
        renderItem={({ item: { locationId, locationName } }) => (
          <LocationRow
            locationId={locationId}
            locationName={locationName}
            isSelected={locationId === openId}
            onPress={(id) => void open(id)}
            onActionPress={canModifyLocation ? showActions : undefined}
          />
        )}
        ItemSeparatorComponent={Divider}
        ListEmptyComponent={<EmptyState header={t("No matches")} />}
        contentContainerStyle={styles.list}
      />
      {canAddLocation && (
        <FAB
          icon="plus"
          type="primary"
          position="bottom-right"
          accessibilityLabel={t("Add Location")}
          onPress={() => void add()}
        />
      )}
    </Page>
  );
};

/**
 * ROWS_COLUMN is spread first, so the bottom padding given here wins over one it may contain. The
 * headings stick to the top while rows pass beneath them, so they need a background of their own;
 * otherwise the text of both would overlap.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    // Room to scroll the last row above the floating button.
    list: { ...ROWS_COLUMN, paddingBottom: 96 },
    company: {
      paddingTop: 32,
      paddingBottom: 16,
      paddingLeft: 16,
      backgroundColor: colors.background,
    },
  });

export default Locations;
