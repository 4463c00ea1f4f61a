import type { Ref } from "react";
import { StyleSheet, View, type ViewInstance } from "react-native";
import { Text, useAppTheme, usePromisePortal } from "../../../components";
import { DateRangeDrawer } from "../../../components/dateRange/DateRangeDrawer";
import { SelectDate } from "../../../components/time/SelectDate";
import { moveToDay } from "../../../components/time/shiftTime";
import { fromSeconds, now } from "../../../core/time";
import { t } from "../../../core/translator";
import { areTimestampsAllDay } from "../../model/dates";
import { getLatestEnd, getTimeOffString } from "../../timeOff/texts";

/** Unix seconds, or null until somebody has chosen the days. */
export interface TimeFrame {
  readonly start: number | null;
  readonly end: number | null;
}

interface Props extends TimeFrame {
  readonly ref?: Ref<ViewInstance>;
  /** Without it the time frame can't be changed. */
  readonly onChange?: (frame: TimeFrame) => void;
  /** The first day that can be chosen. */
  readonly earliestStart?: number;
  /** Says that the days are missing, after somebody wanted to go on without them. */
  readonly isHighlighted?: boolean;
}

/** The time that somebody is off: whole days, or from a time on the first day to one on the last. */
export const RequestTimeframeInputSection = ({
  ref,
  start,
  end,
  onChange,
  earliestStart = now().startOf("day").unix(),
  isHighlighted = false,
}: Props) => {
  const { colors } = useAppTheme();
  const { showPortalAsync } = usePromisePortal();
  const isAllDay = start === null || end === null || areTimestampsAllDay(start, end);
  const isRangeBroken = start !== null && end !== null && start >= end;
  const missing = isHighlighted && start === null ? t("Select date.") : "";
  const fault = isRangeBroken ? t("Start date must be before end.") : missing;

  const chooseDays = async (keepsStart: boolean) => {
    const [startDate, endDate] = [start ?? earliestStart, end ?? earliestStart];
    const { data } = await showPortalAsync(DateRangeDrawer, {
      startDate,
      endDate,
      maxStartDate: earliestStart,
      maxEndDate: getLatestEnd(),
      keepsStart,
    });
    if (!data) return;
    const [newStart = startDate, newEnd = newStart] = data;
    // The drawer answers with the days that it shows, also when somebody only looked at them.
    if (newStart === start && newEnd === end) return;
    const [first, last] = [fromSeconds(newStart), fromSeconds(newEnd)];
    onChange?.(
      isAllDay
        ? { start: first.startOf("day").unix(), end: last.endOf("day").unix() }
        : {
            start: moveToDay(fromSeconds(start), first).unix(),
            end: moveToDay(fromSeconds(end), last).unix(),
          },
    );
  };
  const makeAllDay = () =>
    onChange?.({
      start: start && fromSeconds(start).startOf("day").unix(),
      end: end && fromSeconds(end).endOf("day").unix(),
    });
  const bound = {
    isAllDay,
    isRangeBroken,
    isReadOnly: onChange === undefined,
    onAllDayPress: makeAllDay,
  };
  return (
    <View ref={ref} style={styles.section}>
      <SelectDate
        {...bound}
        title={t("Starts")}
        timestamp={start}
        onDatePress={() => void chooseDays(false)}
        onChangeDate={(time) => onChange?.({ start: time, end })}
      />
      {end !== null && (
        <SelectDate
          {...bound}
          title={t("Ends")}
          timestamp={end}
          onDatePress={() => void chooseDays(true)}
          onChangeDate={(time) => onChange?.({ start, end: time })}
        />
      )}
      {fault === "" ? (
        <Text variant="h6">{getTimeOffString(start, end)}</Text>
      ) : (
        <Text role="alert" variant="body2" style={{ color: colors.error }}>
          {fault}
        </Text>
      )}
    </View>
  );
};

const styles = StyleSheet.create({ section: { gap: 16 } });
