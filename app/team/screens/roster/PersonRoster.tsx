/*
 * Draws people as a scrolling list of rows with an avatar, a name and a shortened list of roles.
 * One flag from the filters switches both the sorting and the form of the names, so the two stay
 * in step. The component holds no selection itself: a press goes out through `onRowClick`, and the
 * caller marks a row by passing its id back as `openId`.
 */
import { FlatList, StyleSheet, View } from "react-native";
import { Divider, EmptyState, ListItem, Orientation, useAppTheme, useDimensions } from "../../../components";
import { getFullName, getFullNameReversed } from "../../../core/text/names";
import { getAbbreviatedDelimitedList } from "../../../core/text/text";
import { t } from "../../../core/translator";
import { PersonAvatar } from "../../../people/PersonAvatar";
import { sortPeople } from "../../../people/sortPeople";
import type { PersonListQuery } from "./__generated__/PersonListQuery.graphql";
import type { PeopleFilters } from "./PeopleFilterDrawer";

/**
 * One entry of the query's response, so a change to the fields of that query reaches this type
 * too.
 */
type ListedPerson = NonNullable<PersonListQuery["response"]["people"]>[number];

interface Props {
  readonly people: readonly ListedPerson[];
  readonly filters: PeopleFilters;
  /** Id of the person whose record is open. */
  readonly openId?: string;
  readonly onRowClick?: (person: ListedPerson) => void;
}

export const PersonRoster = ({ people, filters, openId, onRowClick }: Props) => {
  const { isMobile, orientation } = useDimensions();
  const sortByLastName = filters.sortBy === "lastName";
  // Larger layouts list more roles: a mobile device gets 2 in portrait and 4 otherwise, other
  // devices 4 and 8.
  const maxRoles = (isMobile ? 2 : 4) * (orientation === Orientation.Portrait ? 1 : 2);
  return (
    <FlatList
      data={sortPeople({ people, sortByLastName, sortDirection: filters.sortDirection })}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => (
        <ListItem
          title={sortByLastName ? getFullNameReversed(item) : getFullName(item)}
          description={getAbbreviatedDelimitedList(
            (item.roles ?? []).map(({ name }) => name ?? ""),
            maxRoles,
          )}
          left={<PersonAvatar person={item} size={40} />}
          selected={item.id === openId}
          onPress={() => onRowClick?.(item)}
        />
      )}
      ItemSeparatorComponent={InsetDivider}
      ListEmptyComponent={
        <EmptyState
          icon="account-group"
          header={t("No People Added")}
          caption={t("There are no people added to this location. Press the + button to add people.")}
        />
      }
      initialNumToRender={16}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.list}
    />
  );
};

/**
 * The line starts 72 from the left, and the view behind it fills that gap with the surface colour.
 */
const InsetDivider = () => {
  const { colors } = useAppTheme();
  return (
    <View style={{ backgroundColor: colors.surface }}>
      <Divider style={styles.inset} />
    </View>
  );
};

const styles = StyleSheet.create({
  // Room to scroll the last row above the floating button.
  list: { flexGrow: 1, paddingBottom: 88 },
  inset: { marginLeft: 72 },
});
