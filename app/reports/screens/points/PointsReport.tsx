/*
 * Lets people choose a period and an order for the ranking of points. The query of the route is
 * the one place where both choices are kept: `PointsReport` reads them from there, and the period
 * list and the sort menu write them back through `change`. The new location then draws the page
 * again and hands the range and order to `PointsRanking`, which fetches the points.
 */
import { type ReactNode, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Icon, IconButton, ListItem } from "../../../components";
import { Chip } from "../../../components/Chip";
import { ContextMenu } from "../../../components/Menu";
import { type AppTheme, useAppTheme, useDimensions, useDynamicStyleSheet } from "../../../components/theme";
import { useToday } from "../../../components/useToday";
import { SORT_ORDERS, type SortOrder } from "../../../core/records/comparator";
import { fromSeconds } from "../../../core/time";
import { CALENDAR_OPTIONS, getNamedRange } from "../../../core/time/calendar";
import { type DateRange, getAllTimeRange, getLastDaysRange } from "../../../core/time/dateRanges";
import { t } from "../../../core/translator";
import { useHistory, useLocation } from "../../../router";
import { parseQuery, type QueryValues, stringifyQuery } from "../../../router/queryString";
import { selectSettings } from "../../../state/settings/companySettings";
import { ReportPage } from "../../components/ReportPage";
import { PointsRanking } from "./PointsRanking";

/**
 * In the order in which the periods are shown. Each name must be known to both `CALENDAR_OPTIONS`
 * and `getNamedRange`.
 */
const PERIODS = ["TODAY", "YESTERDAY", "THIS_WEEK", "LAST_WEEK", "THIS_MONTH", "LAST_MONTH"] as const;

interface Period {
  readonly label: string;
  readonly getRange: () => DateRange;
}

/**
 * Ranges are functions because they depend on the moment: the same "Today" has to give another
 * range after midnight.
 */
const getPeriods = (weekStartsOn: number | null): readonly Period[] => [
  ...PERIODS.map((name) => ({
    label: CALENDAR_OPTIONS[name](),
    getRange: () => getNamedRange(name, weekStartsOn),
  })),
  { label: t("All Time"), getRange: getAllTimeRange },
];

/**
 * A function, so that the texts are translated when the menu is drawn and not once when the module
 * loads. The texts also serve as keys and must differ from each other.
 */
const getOrders = () => [
  { text: t("High to low"), orderBy: "points", orderDirection: SORT_ORDERS.DESCENDING },
  { text: t("Low to high"), orderBy: "points", orderDirection: SORT_ORDERS.ASCENDING },
  { text: t("A to Z"), orderBy: "name", orderDirection: SORT_ORDERS.ASCENDING },
  { text: t("Z to A"), orderBy: "name", orderDirection: SORT_ORDERS.DESCENDING },
];

/**
 * Compares days rather than seconds, so a range from the route still matches its period if the
 * times within the day differ.
 */
const isSameDays = ([start, end]: DateRange, [otherStart, otherEnd]: DateRange): boolean =>
  fromSeconds(start).isSame(fromSeconds(otherStart), "day") &&
  fromSeconds(end).isSame(fromSeconds(otherEnd), "day");

/** Shows the points that people have earned. Dates and order are in the query of the route. */
export const PointsReport = () => {
  const history = useHistory();
  const query = parseQuery(useLocation().search);
  // Begins the new day at midnight.
  useToday();
  // Stands in for dates that the route does not give. Each end falls back by itself, so a route
  // with just `dateRangeStart` keeps the default end.
  const [start, end] = getLastDaysRange(0);
  const range: DateRange = [Number(query.dateRangeStart ?? start), Number(query.dateRangeEnd ?? end)];
  // Whatever the route holds, the ranking gets one of two fields and one of two directions. With
  // `orderBy=name` and no direction, for example, the names run from Z to A, because everything
  // but "asc" means descending.
  const orderBy = query.orderBy === "name" ? "name" : "points";
  const direction: SortOrder = query.orderDirection === "asc" ? "asc" : "desc";
  // The other values of the query are kept, so a new order does not lose the chosen dates and a
  // new period does not lose the order. `replace` adds no history entry: after several choices,
  // one step back still leaves the report.
  const change = (changes: QueryValues) =>
    history.replace(`${history.location.pathname}?${stringifyQuery({ ...query, ...changes })}`);
  return (
    <ReportPage
      title={t("Points Report")}
      actions={
        <SortOrderMenuButton
          orderBy={String(query.orderBy ?? "points")}
          orderDirection={String(query.orderDirection ?? SORT_ORDERS.DESCENDING)}
          setOrder={change}
        />
      }
    >
      <Periods
        range={range}
        onChange={([dateRangeStart, dateRangeEnd]) => change({ dateRangeStart, dateRangeEnd })}
      >
        <PointsRanking range={range} orderBy={orderBy} direction={direction} />
      </Periods>
    </ReportPage>
  );
};

interface SortOrderProps {
  readonly orderBy: string;
  readonly orderDirection: string;
  readonly setOrder: (order: { readonly orderBy: string; readonly orderDirection: SortOrder }) => void;
}

/** The menu stays open after a choice, so that people can compare the orders. */
const SortOrderMenuButton = ({ orderBy, orderDirection, setOrder }: SortOrderProps) => {
  const { colors } = useAppTheme();
  const [isOpen, setIsOpen] = useState(false);
  return (
    <ContextMenu
      visible={isOpen}
      onDismiss={() => setIsOpen(false)}
      accessibilityLabel={t("Sort")}
      anchor={<IconButton iconName="sort" accessibilityLabel={t("Sort")} onPress={() => setIsOpen(true)} />}
    >
      {getOrders().map(({ text, ...order }) => {
        // Both parts have to match, since each field occurs twice in the menu, once per direction.
        const isSelected = order.orderBy === orderBy && order.orderDirection === orderDirection;
        return (
          <ContextMenu.Item
            key={text}
            title={text}
            selected={isSelected}
            trailingIcon={isSelected && <Icon name="check" size={24} color={colors.primary} />}
            onPress={() => setOrder(order)}
          />
        );
      })}
    </ContextMenu>
  );
};

interface PeriodsProps {
  readonly range: DateRange;
  readonly onChange: (range: DateRange) => void;
  readonly children: ReactNode;
}

/** Periods to choose from: beside the people, or above them on phones. */
const Periods = ({ range, onChange, children }: PeriodsProps) => {
  const { isMobile } = useDimensions();
  const styles = useDynamicStyleSheet(sheet);
  const { weekStartsOn } = useSelector(selectSettings);
  // What is selected follows from the range alone and is not remembered. A range that fits none of
  // the periods therefore marks nothing, and periods that happen to cover the same days are marked
  // together.
  const periods = getPeriods(weekStartsOn).map(({ label, getRange }) => ({
    label,
    selected: isSameDays(getRange(), range),
    // Works out the range at the press, not at the last drawing, so that a list left open does not
    // hand over an outdated one.
    onPress: () => onChange(getRange()),
  }));
  return (
    <View style={isMobile ? styles.fill : styles.panes}>
      {isMobile ? (
        <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.tabs}>
          {periods.map(({ label, selected, onPress }) => (
            <Chip key={label} textUppercase selected={selected} onPress={onPress}>
              {label}
            </Chip>
          ))}
        </ScrollView>
      ) : (
        <ScrollView style={styles.column}>
          {periods.map(({ label, selected, onPress }) => (
            <ListItem key={label} title={label} selected={selected} onPress={onPress} right={null} />
          ))}
        </ScrollView>
      )}
      <View style={styles.fill}>{children}</View>
    </View>
  );
};

/**
 * A `ScrollView` grows by default. `flexGrow: 0` keeps the tabs at their own height and the column
 * at its width of 220, and leaves the remaining space to the people.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    fill: { flex: 1 },
    panes: { flex: 1, flexDirection: "row" },
    tabs: { flexGrow: 0, padding: 8 },
    column: { flexGrow: 0, width: 220, borderRightWidth: 1, borderRightColor: colors.divider },
  });
