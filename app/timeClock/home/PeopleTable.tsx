/*
 * Draws the list of people, sorted, searched and, if it is long, with letters to jump by. People
 * and their statistics are merged and sorted first, then filtered, and each hit becomes a
 * PersonRow of plain display values. One row height, worked out here, serves the whole list, and
 * jumping to a letter relies on it. The header changes the order, which runs through the same
 * steps again.
 */
import { memo, useDeferredValue, useMemo, useRef, useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { EmptyState, layoutMetrics, useDimensions } from "../../components";
import { firstScreenIsShown } from "../../core/async/firstScreen";
import { getFullName } from "../../core/text/names";
import { t } from "../../core/translator";
import { filterPeopleByFullNameAndPhoneNumber } from "../../people/search";
import { selectDeviceListsSettings } from "../../state/settings/selectors";
import { formatAssignedItems, formatAssignedTime } from "../rules/assignedItems";
import { mergePeopleStats, type PeopleOrder, sortPeople } from "../rules/peopleTable";
import { isClockedIn, isOnBreak } from "../rules/punchState";
import { getRestWidth, needsTwoLines } from "./columns";
import { LetterIndex } from "./LetterIndex";
import { getRowHeight, PersonRow } from "./PersonRow";
import { TableHeader } from "./TableHeader";
import type { ClockPerson } from "./usePeople";
import { useStatistics } from "./useStatistics";

interface Props {
  readonly people: readonly ClockPerson[];
  readonly searchString: string;
  readonly isTimeclockEnabled: boolean;
  /** Both get the person's global id, and are the same at each drawing. Without the first, a row only tells. */
  readonly onRowClick?: (personId: string) => void;
  readonly onPressPersonThumbnail: (personId: string) => void;
}

/** From this number of people on, there are letters beside the list. */
const MANY = 20;

/**
 * Gives "A" for "anna", and an empty string where the first name is missing or empty. The letter
 * column drops empty strings, so nobody is led to such people.
 */
const getLetter = ({ firstName }: ClockPerson): string => firstName?.[0]?.toUpperCase() ?? "";

/**
 * Asks about the clock-in first, so a break counts only for somebody who is clocked in.
 */
const getStatus = (person: ClockPerson) => {
  if (!isClockedIn(person)) return "out";
  return isOnBreak(person) ? "onBreak" : "in";
};

const Table = ({ people, searchString, isTimeclockEnabled, onRowClick, onPressPersonThumbnail }: Props) => {
  const { isMobile, width } = useDimensions();
  const list = useRef<FlatList>(null);
  const statistics = useStatistics();
  const { tasksDueAlertWindow } = useSelector(selectDeviceListsSettings);
  const [order, setOrder] = useState<PeopleOrder>({ fullName: "asc" });
  const sorted = useMemo(
    () => sortPeople(mergePeopleStats(people, statistics), order),
    [people, statistics, order],
  );
  // Filters what is already sorted, so typing in the search doesn't sort again, and hits keep the
  // order of the table.
  const found = useMemo(
    () => filterPeopleByFullNameAndPhoneNumber(sorted, searchString),
    [sorted, searchString],
  );
  // Has to stay below the hooks, since React needs the same hooks in the same order at each
  // drawing.
  if (found.length === 0) return <NoPeople />;
  const widthBesideLetters = width - layoutMetrics.touchTarget;
  // Counts everybody and not only the hits, so this answer stays the same while somebody types.
  // The letters also need enough width beside them for the columns.
  const mayHaveLetters = people.length >= MANY && widthBesideLetters >= getRestWidth(isTimeclockEnabled);
  // Letters make sense only while names alone decide the order. With 25 people and a search that
  // finds 6, mayHaveLetters is true and this is false: the letters go, but the rows are still laid
  // out for the narrower width.
  const hasLetters = mayHaveLetters && found.length >= MANY && Boolean(order.fullName) && !order.isClockedIn;
  // Rows stay as they are when a search or another order takes the letters away.
  const hasTwoLines =
    isMobile && needsTwoLines(mayHaveLetters ? widthBesideLetters : width, isTimeclockEnabled);
  // getItemLayout multiplies this by the index, so row 10 starts at ten row heights. That lets
  // scrollToIndex reach rows that aren't drawn yet, and it holds only if PersonRow uses the same
  // height.
  const rowHeight = getRowHeight(hasTwoLines);
  const alertSettings = { taskDueAlertWindow: tasksDueAlertWindow };
  return (
    <View style={styles.columns}>
      <View style={styles.fill}>
        <TableHeader order={order} onSort={setOrder} {...{ isTimeclockEnabled, hasTwoLines }} />
        <FlatList
          ref={list}
          data={found}
          keyExtractor={({ id }) => id}
          getItemLayout={(_, index) => ({ length: rowHeight, offset: index * rowHeight, index })}
          initialNumToRender={16}
          keyboardShouldPersistTaps="handled"
          onLayout={firstScreenIsShown}
          renderItem={({ item }) => {
            // Items and time are formatted here, so that the memoised row compares short texts and
            // not the whole person.
            const [assignedItems, assignedColor] = formatAssignedItems(item, alertSettings);
            const { id, firstName, lastName, profilePic } = item;
            return (
              <PersonRow
                {...{ id, firstName, lastName, profilePic, assignedItems, assignedColor }}
                name={getFullName(item)}
                assignedTime={formatAssignedTime(item, alertSettings)[0]}
                status={isTimeclockEnabled ? getStatus(item) : null}
                isNarrow={isMobile}
                hasTwoLines={hasTwoLines}
                onPress={onRowClick}
                onPressThumbnail={onPressPersonThumbnail}
              />
            );
          }}
          style={styles.fill}
        />
      </View>
      {hasLetters && (
        <LetterIndex
          letters={[...new Set(found.map(getLetter))].filter(Boolean)}
          onPress={(letter) =>
            list.current?.scrollToIndex({
              index: found.findIndex((person) => getLetter(person) === letter),
              animated: false,
            })
          }
        />
      )}
    </View>
  );
};

/**
 * Works together with useDeferredValue below: in the urgent drawing the list is still the old one,
 * so all props are equal and the table is skipped. The new list follows in a later drawing, which
 * React may interrupt.
 */
const MemoisedTable = memo(Table);

/** Hundreds of people take long to draw, so the pop-ups over them go first: a punch is confirmed before its row changes. */
export const PeopleTable = ({ people, ...props }: Props) => (
  <MemoisedTable {...props} people={useDeferredValue(people)} />
);

export const NoPeople = () => (
  <EmptyState
    icon="account-group"
    header={t("No People Added")}
    caption={t(
      "There are no people added to this location. Navigate to the web portal to start adding people.",
    )}
  />
);

/**
 * The zero minimums let the list shrink and scroll inside its space, where its content could
 * otherwise push the letters out.
 */
const styles = StyleSheet.create({
  columns: { flex: 1, flexDirection: "row", minHeight: 0 },
  fill: { flex: 1, minWidth: 0 },
});
