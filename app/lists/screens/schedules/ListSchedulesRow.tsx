/*
 * Draws one row of the schedules, with its display times below each other on the left and the kind
 * of repetition on the right.
 */
import { Icon, ListItem, Text, useAppTheme } from "../../../components";
import { getFrequencySuffix, getFrequencyType, translateFrequencyType } from "./repeat";
import { type ScheduleRow, toDateTime } from "./schedule";

interface Props {
  readonly listSchedule: ScheduleRow;
  readonly title: string;
  /** Absent where schedules can only be read. */
  readonly onPress?: () => void;
}

/** The time of day at which lists are made, and the days. */
export const ListSchedulesRow = ({ listSchedule, title, onPress }: Props) => {
  const { colors } = useAppTheme();
  const { displayTimes, daysToRepeat } = listSchedule;
  const suffix = getFrequencySuffix(daysToRepeat);
  // Full hours go without minutes: 14:00 becomes "2 PM", while 14:05 becomes "2:05 PM". The suffix
  // for the repeated days is added to each time below, so every line can be read by itself.
  const times = displayTimes.map((time) => toDateTime(time).format(time.minute === 0 ? "h A" : "h:mm A"));
  return (
    <ListItem
      title={title}
      description={times.map((time) => `${time}${suffix}`).join("\n")}
      descriptionNumberOfLines={0}
      left={<Icon name="clock-outline" color={colors.textMuted} />}
      right={
        <Text variant="caption" style={{ color: colors.textMuted }}>
          {translateFrequencyType(getFrequencyType(daysToRepeat))}
        </Text>
      }
      onPress={onPress}
    />
  );
};
