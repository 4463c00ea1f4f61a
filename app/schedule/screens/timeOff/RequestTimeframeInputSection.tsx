import { StyleSheet, View } from "react-native";
import { Text, usePromisePortal } from "../../../components";
import { DateRangeDrawer } from "../../../components/dateRange/DateRangeDrawer";
import { SelectDate } from "../../../components/time/SelectDate";
import { type DateTime, fromSeconds, now } from "../../../core/time";
import { t } from "../../../core/translator";
import { areTimestampsAllDay } from "../../model/dates";
import { getLatestEnd, getTimeOffString } from "../../timeOff/texts";

/** Unix seconds, or null until somebody has chosen the days. */
export interface TimeFrame {
  readonly start: number | null;
  readonly end: number | null;
}

interface Props extends TimeFrame {
  /** Without it the time frame can't be changed. */
  readonly onChange?: (frame: TimeFrame) => void;
  /** The first day that can be chosen. */
  readonly earliestStart?: number;
}

const atClockOf = (day: DateTime, time: DateTime): number =>
  day.startOf("day").hour(time.hour()).minute(time.minute()).second(time.second()).unix();

/** The time that somebody is off: whole days, or from a time on the first day to one on the last. */
export const RequestTimeframeInputSection = ({
  start,
  end,
  onChange,
  earliestStart = now().startOf("day").unix(),
}: Props) => {
  const { showPortalAsync } = usePromisePortal();
  const isAllDay = start === null || end === null || areTimestampsAllDay(start, end);
  const isRangeBroken = start !== null && end !== null && start >= end;

  const chooseDays = async () => {
    const firstDay = Math.max(start ?? earliestStart, earliestStart);
    const { data } = await showPortalAsync(DateRangeDrawer, {
      startDate: firstDay,
      endDate: Math.max(end ?? firstDay, firstDay),
      maxStartDate: earliestStart,
      maxEndDate: getLatestEnd(),
    });
    if (!data) return;
    const [first, last] = [fromSeconds(data[0] ?? firstDay), fromSeconds(data[1] ?? data[0] ?? firstDay)];
    onChange?.(
      isAllDay
        ? { start: first.startOf("day").unix(), end: last.endOf("day").unix() }
        : { start: atClockOf(first, fromSeconds(start)), end: atClockOf(last, fromSeconds(end)) },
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
    onDatePress: chooseDays,
    onAllDayPress: makeAllDay,
  };
  return (
    <View style={styles.section}>
      <SelectDate
        {...bound}
        title={t("Starts")}
        timestamp={start}
        onChangeDate={(time) => onChange?.({ start: time, end })}
      />
      {end !== null && (
        <SelectDate
          {...bound}
          title={t("Ends")}
          timestamp={end}
          onChangeDate={(time) => onChange?.({ start, end: time })}
        />
      )}
      <Text variant="h6">
        {isRangeBroken ? t("Start date must be before end.") : getTimeOffString(start, end)}
      </Text>
    </View>
  );
};

const styles = StyleSheet.create({ section: { gap: 16 } });
