import { StyleSheet, View } from "react-native";
import { type AppTheme, Icon, Text, Touchable, useDimensions, useDynamicStyleSheet } from "../../components";
import { t } from "../../core/translator";
import { flipDirection, getIconName, type PeopleColumn, type PeopleOrder } from "../rules/peopleTable";
import { COLUMN_SCALE, columns, HAS_LARGE_TEXT, ROW_GAP, ROW_PADDING, twoLines } from "./columns";

const getLabels = (): Readonly<Record<PeopleColumn, string>> => ({
  fullName: t("Name"),
  assignedItems: t("Items"),
  assignedTime: t("Due"),
  isClockedIn: t("Status"),
});

/**
 * The most letters that fit into each column of a phone, or of a tablet with large text. Longer labels, as in some
 * languages, are made smaller.
 */
const LONGEST_LABELS: Readonly<Record<PeopleColumn, number>> = {
  fullName: 10,
  assignedItems: 5,
  assignedTime: 8,
  isClockedIn: 6,
};

/** People are sorted by one column, and by whether they are at work in addition. */
const getNextOrder = (order: PeopleOrder, column: PeopleColumn): PeopleOrder => {
  const { isClockedIn } = order;
  const direction = flipDirection(order[column]);
  if (column !== "isClockedIn") return { [column]: direction, isClockedIn };
  return { ...order, isClockedIn: isClockedIn === "desc" ? undefined : direction };
};

interface Props {
  readonly order: PeopleOrder;
  readonly onSort: (order: PeopleOrder) => void;
  readonly isTimeclockEnabled: boolean;
  readonly hasTwoLines: boolean;
}

/** The titles of the columns. A press sorts by the column, and a second one reverses that. */
export const TableHeader = ({ order, onSort, isTimeclockEnabled, hasTwoLines }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { isMobile } = useDimensions();
  const labels = getLabels();
  const shown = (Object.keys(labels) as PeopleColumn[]).filter(
    (column) => column !== "isClockedIn" || isTimeclockEnabled,
  );
  return (
    <View role="group" aria-label={t("Sort by")} style={[styles.header, hasTwoLines && twoLines.row]}>
      {shown.map((column) => (
        <Touchable
          key={column}
          aria-pressed={order[column] !== undefined}
          onPress={() => onSort(getNextOrder(order, column))}
          style={[columns[column], styles.cell, hasTwoLines && column === "fullName" && twoLines.fullName]}
        >
          <Text
            variant="subtitle2"
            numberOfLines={1}
            style={[
              styles.text,
              (isMobile || HAS_LARGE_TEXT) &&
                labels[column].length > LONGEST_LABELS[column] &&
                styles.longText,
            ]}
          >
            {labels[column]}
          </Text>
          {order[column] && <Icon name={getIconName(order[column])} size={16} color={styles.text.color} />}
        </Touchable>
      ))}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    header: {
      flexDirection: "row",
      gap: ROW_GAP,
      paddingHorizontal: ROW_PADDING,
      borderBottomWidth: 1,
      borderColor: colors.divider,
    },
    // Wraps, so that the arrow is below a label that needs all of a phone's column.
    cell: {
      minHeight: 48,
      flexDirection: "row",
      flexWrap: "wrap",
      alignItems: "center",
      alignContent: "center",
      columnGap: 2,
    },
    text: { flexShrink: 1, color: colors.textMuted },
    // Also uses the gaps beside the column.
    longText: {
      maxWidth: "120%",
      marginHorizontal: -ROW_GAP / 2,
      // 11 usually. The gaps don't grow with the text.
      fontSize: 9.3 * COLUMN_SCALE + 1.7,
      letterSpacing: 0,
    },
  });
