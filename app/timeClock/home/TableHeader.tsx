import { StyleSheet, View } from "react-native";
import { type AppTheme, Icon, Text, Touchable, useDimensions, useDynamicStyleSheet } from "../../components";
import { t } from "../../core/translator";
import { flipDirection, getIconName, type PeopleColumn, type PeopleOrder } from "../rules/peopleTable";
import { columns, ROW_GAP, ROW_PADDING } from "./columns";

const getLabels = (): Readonly<Record<PeopleColumn, string>> => ({
  fullName: t("Name"),
  assignedItems: t("Items"),
  assignedTime: t("Due"),
  isClockedIn: t("Status"),
});

/** In letters. Longer ones, as some languages have, would not fit into a phone's columns. */
const LONGEST_LABELS: Readonly<Record<PeopleColumn, number>> = {
  fullName: 10,
  assignedItems: 5,
  assignedTime: 8,
  isClockedIn: 6,
};

/** People are sorted by one column. Who is at work can stand above or below the others beside that. */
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
}

/** A press sorts by its column, the next one the other way round. */
export const TableHeader = ({ order, onSort, isTimeclockEnabled }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { isMobile } = useDimensions();
  const labels = getLabels();
  const shown = (Object.keys(labels) as PeopleColumn[]).filter(
    (column) => column !== "isClockedIn" || isTimeclockEnabled,
  );
  return (
    <View role="group" aria-label={t("Sort by")} style={styles.header}>
      {shown.map((column) => (
        <Touchable
          key={column}
          aria-pressed={order[column] !== undefined}
          onPress={() => onSort(getNextOrder(order, column))}
          style={[columns[column], styles.cell]}
        >
          <Text
            variant="subtitle2"
            numberOfLines={1}
            style={[
              styles.text,
              isMobile && labels[column].length > LONGEST_LABELS[column] && styles.longText,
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
    // The arrow stands below a label that needs all of a phone's column.
    cell: {
      minHeight: 48,
      flexDirection: "row",
      flexWrap: "wrap",
      alignItems: "center",
      alignContent: "center",
      columnGap: 2,
    },
    text: { flexShrink: 1, color: colors.textMuted },
    // Also into the gaps beside the column.
    longText: { maxWidth: "120%", marginHorizontal: -ROW_GAP / 2, fontSize: 11, letterSpacing: 0 },
  });
