/*
 * Draws one day of a schedule: a line for approved time off, a card for each shift, or a note that
 * nothing is planned. Time off and shifts don't exclude each other, so both can show, and the note
 * needs both to be missing. It keeps no state and hands a pressed shift to its parent.
 */
import { StyleSheet, View } from "react-native";
import { Icon, Text, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import type { FormattedShift } from "../../model/records";
import type { StructuredScheduleDay } from "../../model/weeks";
import type { MultiLocationScheduling } from "../../useMultiLocationScheduling";
import { WORK_DETAILS } from "../shiftDetails";
import { ShiftSummaryCard } from "../ShiftSummaryCard";

interface Props {
  readonly day: StructuredScheduleDay;
  readonly multiLocationSchedulingProps: MultiLocationScheduling;
  /**
   * Without it the cards get no press handler at all, rather than one that does nothing.
   */
  readonly onCardPress?: (shift: FormattedShift) => void;
}

/** What somebody has on a day: shifts, time off, or neither. */
export const ScheduleDayContent = ({ day, multiLocationSchedulingProps, onCardPress }: Props) => {
  const { colors } = useAppTheme();
  const { shifts, hasTimeOff } = day;
  return (
    <>
      {hasTimeOff && (
        <View style={[styles.timeOff, { marginBottom: shifts.length === 0 ? 8 : 4 }]}>
          <Icon name="check-decagram" size={24} color={colors.accent} />
          <Text variant="subtitle1" style={{ color: colors.secondary }}>
            {t("Approved time off")}
          </Text>
        </View>
      )}
      {!hasTimeOff && shifts.length === 0 && (
        <Text variant="subtitle2" style={{ color: colors.textMuted }}>
          {t("Not scheduled")}
        </Text>
      )}
      {shifts.map((shift) => (
        <ShiftSummaryCard
          key={shift.id}
          shift={shift}
          detailsToShow={WORK_DETAILS}
          multiLocationSchedulingProps={multiLocationSchedulingProps}
          onPress={onCardPress && (() => onCardPress(shift))}
        />
      ))}
    </>
  );
};

/**
 * The margin below isn't here because it depends on the day: 4 when cards follow, 8 when the line
 * stands alone.
 */
const styles = StyleSheet.create({ timeOff: { flexDirection: "row", alignItems: "center", gap: 8 } });
