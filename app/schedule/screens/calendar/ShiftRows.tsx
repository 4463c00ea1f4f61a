import type { ReactElement } from "react";
import { FlatList, StyleSheet } from "react-native";
import { ROWS_COLUMN, useAppTheme } from "../../../components";
import { PullToRefresh } from "../../../platform/pullToRefresh";
import type { FormattedShift } from "../../model/records";
import { CalendarViewEmptyState } from "./CalendarViewEmptyState";

/** What the calendar gives each of its three views. */
export interface GroupedViewProps {
  readonly calendarViewShifts: readonly FormattedShift[];
  readonly loading: boolean;
  /** There are shifts on screen while they are being read again. */
  readonly refreshing?: boolean;
  readonly error: unknown;
  readonly retry: () => void;
  /** Gets the pressed shift, and all shifts of the day in the order of the screen. */
  readonly onCardPress: (shift: FormattedShift, shifts: readonly FormattedShift[]) => void;
}

interface Props extends Omit<GroupedViewProps, "calendarViewShifts" | "onCardPress"> {
  /** Headings and cards, each with its key. Only those near the window are drawn. */
  readonly rows: readonly ReactElement[];
}

/** The rows of a view, or the reason why there are none. */
export const ShiftRows = ({ rows, loading, refreshing = false, error, retry }: Props) => {
  const { colors } = useAppTheme();
  if (loading || error || rows.length === 0) {
    return (
      <CalendarViewEmptyState error={error} loading={loading} noShifts={rows.length === 0} retry={retry} />
    );
  }
  return (
    <FlatList
      data={rows}
      keyExtractor={({ key }) => String(key)}
      renderItem={({ item }) => item}
      refreshControl={<PullToRefresh refreshing={refreshing} onRefresh={retry} color={colors.primary} />}
      // As many rows as a tablet shows below the week.
      initialNumToRender={7}
      contentContainerStyle={styles.rows}
    />
  );
};

const styles = StyleSheet.create({ rows: { ...ROWS_COLUMN, gap: 8, padding: 16 } });
