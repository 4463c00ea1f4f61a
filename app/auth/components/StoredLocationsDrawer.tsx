import { useState } from "react";
import { FlatList } from "react-native";
import { useSelector } from "react-redux";
import { Divider, ListItem, type PopupProps } from "../../components";
import { Drawer } from "../../components/Drawer";
import { getComparator } from "../../core/records/comparator";
import { findByWords } from "../../core/text/search";
import { t } from "../../core/translator";
import { selectLocationId } from "../../state/auth/deviceAuth";
import { selectStoredLocations } from "../../state/auth/storedLocations";

interface Props extends PopupProps {
  readonly onPress: (locationId: string) => void;
  readonly searchVisible?: boolean;
}

const byName = getComparator(({ locationName }: { readonly locationName: string }) => locationName);

/** Lists all locations of the device, including the present one. */
export const StoredLocationsDrawer = ({
  onPress,
  searchVisible = false,
  open,
  requestClose,
  cancel,
}: Props) => {
  const [search, setSearch] = useState("");
  const locations = useSelector(selectStoredLocations);
  const currentId = useSelector(selectLocationId);
  const found = findByWords(locations, ({ locationName }) => locationName, search).toSorted(byName);
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header
        title={t("Locations")}
        onClose={requestClose}
        searchable={searchVisible}
        searchValue={search}
        onSearchChange={setSearch}
      />
      <Divider />
      <FlatList
        data={found}
        keyExtractor={({ locationId }) => locationId}
        ItemSeparatorComponent={Divider}
        renderItem={({ item: { locationId, locationName } }) => (
          <ListItem
            left="store"
            title={locationName}
            selected={locationId === currentId}
            onPress={() => onPress(locationId)}
          />
        )}
      />
    </Drawer>
  );
};
