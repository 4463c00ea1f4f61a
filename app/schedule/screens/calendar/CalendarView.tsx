/*
 * Puts the grouping buttons and the day picker above whichever grouped list the current grouping
 * selects. It holds no state: the day and the grouping come in as props and taps go back out
 * through callbacks, so the calendar page can keep both in the address and the select drawer in
 * local state. The remaining props go unchanged to the grouped view, while retry and the loading
 * flags also drive the refresh button.
 */
import { StyleSheet, View } from "react-native";
import { ROWS_COLUMN } from "../../../components";
import { AnimatableRefreshButton } from "../../../components/AnimatableRefreshButton";
import { LoadingLogger } from "../../../components/LoadingLogger";
import { SegmentedButtonGroup } from "../../../components/SegmentedButtonGroup";
import type { WeekdayNumber } from "../../../core/time/calendar";
import { t } from "../../../core/translator";
import { LOG_INDICES } from "../../constants";
import { GroupBy } from "../../enums";
import { formatTimestamp, getStartOfDayTimestamp, SCHEDULE_FORMATS } from "../../model/dates";
import { CalendarDayPicker } from "./CalendarDayPicker";
import { DayPickerPopover } from "./DayPickerPopover";
import { NameView } from "./NameView";
import { RoleView } from "./RoleView";
import type { GroupedViewProps } from "./ShiftRows";
import { TimeView } from "./TimeView";

/**
 * These components are fixed at module level, so a render with the same grouping keeps its view
 * mounted. Another grouping mounts a different component, which drops local state such as the
 * opened completed shifts in TimeView.
 */
const groupByViewsMap = {
  [GroupBy.TIME]: TimeView,
  [GroupBy.ROLE]: RoleView,
  [GroupBy.NAME]: NameView,
};

/**
 * The order here is the order of the buttons and also sets activeIndex, so GroupBy.ROLE gives 1.
 * Labels are functions so that t runs at each render, not once when the module loads.
 */
const GROUPS = [
  { groupBy: GroupBy.TIME, label: () => t("Time") },
  { groupBy: GroupBy.ROLE, label: () => t("Role") },
  { groupBy: GroupBy.NAME, label: () => t("Person") },
];

interface Props extends GroupedViewProps {
  readonly dayTimestamp: number;
  readonly onDateChange: (dayTimestamp: number) => void;
  readonly groupBy: GroupBy;
  readonly onGroupByChange: (groupBy: GroupBy) => void;
  /** The last published day. Undefined until that is known, and null where nothing is published. */
  readonly lastScheduleDay: number | null | undefined;
  readonly weekStartsOn: WeekdayNumber;
}

/** The shifts of a day, grouped in one of three ways, below the week from which the day is chosen. */
export const CalendarView = ({
  dayTimestamp,
  onDateChange,
  groupBy,
  onGroupByChange,
  lastScheduleDay,
  weekStartsOn,
  ...shifts
}: Props) => {
  const GroupedView = groupByViewsMap[groupBy];
  // Null ends the range at the start of today. Undefined stays undefined, so until the answer is
  // known the picker gets no end and the message an empty date.
  const lastDay = lastScheduleDay === null ? getStartOfDayTimestamp() : lastScheduleDay;
  const date = lastDay === undefined ? "" : formatTimestamp(lastDay, SCHEDULE_FORMATS.SHORT_DAY);
  return (
    <View style={styles.fill}>
      <View style={styles.top}>
        <SegmentedButtonGroup
          activeIndex={GROUPS.findIndex((group) => group.groupBy === groupBy)}
          buttons={GROUPS.map((group) => ({
            label: group.label(),
            onPress: () => onGroupByChange(group.groupBy),
          }))}
        />
        <DayPickerPopover
          render={({ showPopover }) => (
            <CalendarDayPicker
              selectedDay={dayTimestamp}
              weekStartsOn={weekStartsOn}
              range={{ end: lastDay }}
              onChange={onDateChange}
              onLimitReached={showPopover}
              actions={
                <AnimatableRefreshButton
                  onRefreshPress={shifts.retry}
                  isRefreshing={shifts.loading || shifts.refreshing === true}
                  iconSize={24}
                />
              }
            />
          )}
        >
          {t(
            "Weeks after %{date} are still being finalized. You'll receive a notification when it is published.",
            { date },
          )}
        </DayPickerPopover>
      </View>
      <LoadingLogger
        loggerName="logScheduling"
        signature={LOG_INDICES.CALENDAR_VIEW_MODE_LOADING}
        isLoading={shifts.loading}
        additionalLogFields={{ groupBy }}
      >
        <GroupedView {...shifts} />
      </LoadingLogger>
    </View>
  );
};

/**
 * zIndex lifts this block over the list that follows it, since the popover's message hangs down
 * across the first rows.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  top: { ...ROWS_COLUMN, zIndex: 1, gap: 4, paddingTop: 16, paddingHorizontal: 16 },
});
