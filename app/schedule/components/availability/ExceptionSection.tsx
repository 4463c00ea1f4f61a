/*
 * Draws one exception: a line that tells how often it recurs, a divider, then a DayRow for each of
 * its days. It hands DayRow no contrasting hours, so nothing is listed as replaced.
 */
import { StyleSheet, View } from "react-native";
import { Divider, Icon, Text, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import type { AvailabilityExceptionItem } from "../../availability/records";
import { exceptionWeekFrequencyToString } from "../../availability/texts";
import { DayRow } from "./DayRow";

interface Props {
  /**
   * The frequency counts weeks and is turned into words before it enters the sentence: 2 becomes
   * "Every other week".
   */
  readonly exception: Pick<AvailabilityExceptionItem, "exceptionWeekFrequency" | "weekAvailability">;
  readonly allowPreferred: boolean;
  readonly dayStartHour: number;
}

/** The days of an exception, and how often they come again. */
export const ExceptionSection = ({ exception, allowPreferred, dayStartHour }: Props) => {
  const { colors } = useAppTheme();
  // The rows are keyed by weekdayNumber, so an exception may hold a weekday once at most. They
  // also set saysAvailable, because hours under the word "exceptions" could pass for time off.
  const { exceptionWeekFrequency, weekAvailability } = exception;
  return (
    <View>
      <View style={styles.frequency}>
        <Icon name="calendar-clock" size={24} color={colors.primary} />
        <Text variant="subtitle1">
          {t("Every %{numWeeks}", { numWeeks: exceptionWeekFrequencyToString(exceptionWeekFrequency) })}
        </Text>
      </View>
      <Divider />
      {weekAvailability.map((day, index) => (
        <DayRow
          key={day.weekdayNumber}
          {...day}
          saysAvailable
          allowPreferred={allowPreferred}
          dayStartHour={dayStartHour}
          showBottomDivider={index < weekAvailability.length - 1}
        />
      ))}
    </View>
  );
};

const styles = StyleSheet.create({
  frequency: { flexDirection: "row", alignItems: "center", gap: 12, paddingVertical: 10 },
});
