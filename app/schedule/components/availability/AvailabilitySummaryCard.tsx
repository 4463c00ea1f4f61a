/*
 * Builds the card from top to bottom: a header with the status, a warning when the hours call for
 * an update, then a row for each day of the week and a section for each exception. The status and
 * start time decide whether the availability is in force, which changes the card's colours and
 * feeds the warning check. SummaryHeader repeats that check from the same two values, so both must
 * get them unchanged. Week days and exceptions both end in DayRow, which draws the hours.
 */
import { Fragment } from "react";
import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Divider,
  Icon,
  Text,
  Touchable,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../../components";
import { t } from "../../../core/translator";
import { checkIfShouldShowWarningMessage } from "../../availability/checkWeek";
import type {
  AvailabilityExceptionItem,
  AvailabilityGroupItem,
  WeekAvailability,
} from "../../availability/records";
import { checkIfAvailabilityIsCurrent } from "../../availability/requests";
import { formatHourAndMinute } from "../../availability/texts";
import { DayRow } from "./DayRow";
import { ExceptionSection } from "./ExceptionSection";
import { SummaryHeader } from "./SummaryHeader";

/**
 * The two picked fields must describe the same availability, since they are judged together to
 * tell whether it is in force.
 */
interface Props extends Pick<AvailabilityGroupItem, "status" | "startTimestamp"> {
  readonly allowPreferred: boolean;
  /**
   * Whole hour at which the business day begins. The warning prints it with minute 0, so 4 is told
   * as a time on the hour.
   */
  readonly dayStartHour: number;
  /**
   * Left out, it counts as an empty week: the card then has its header and whatever exceptions
   * there are. Its days are matched to the contrasting week by weekdayNumber, not by position, so
   * the two lists may differ in length. A day without a match gets no old hours.
   */
  readonly weekAvailability?: WeekAvailability;
  /** Shown in place of a week. */
  readonly exceptions?: readonly Pick<
    AvailabilityExceptionItem,
    "exceptionWeekFrequency" | "weekAvailability"
  >[];
  /** The week that this one replaces. With it, each day shows what changes. */
  readonly contrastingWeekAvailability?: WeekAvailability;
  /**
   * Without it the card is a plain view, so assistive technology finds no button in it.
   */
  readonly onPress?: () => void;
}

/** When somebody can work, or wants to: a whole week, or exceptions from it. */
export const AvailabilitySummaryCard = ({
  status,
  startTimestamp,
  allowPreferred,
  dayStartHour,
  weekAvailability = [],
  exceptions = [],
  contrastingWeekAvailability = [],
  onPress,
}: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const isCurrentAvailability = checkIfAvailabilityIsCurrent(startTimestamp, status);
  const style = [styles.card, isCurrentAvailability && styles.current];
  const content = (
    <>
      <SummaryHeader
        status={status}
        startTimestamp={startTimestamp}
        isAvailabilityException={exceptions.length > 0}
      />
      {checkIfShouldShowWarningMessage({ isCurrentAvailability, dayStartHour, weekAvailability }) && (
        <View style={styles.warning}>
          <Icon name="alert-circle-outline" size={24} color={colors.error} />
          <Text variant="body2" style={styles.warningText}>
            {t(
              "Some hours overlap or don't fit the business day, which starts at %{time}. Please update them.",
              {
                time: formatHourAndMinute(dayStartHour, 0),
              },
            )}
          </Text>
        </View>
      )}
      <View style={styles.days}>
        {weekAvailability.map((day, index) => (
          <DayRow
            key={day.weekdayNumber}
            {...day}
            allowPreferred={allowPreferred}
            dayStartHour={dayStartHour}
            contrastingTimeRangesOnDay={
              contrastingWeekAvailability.find(({ weekdayNumber }) => weekdayNumber === day.weekdayNumber)
                ?.timeRangesOnDay
            }
            showBottomDivider={index < weekAvailability.length - 1}
          />
        ))}
        {exceptions.map((exception, index) => (
          <Fragment key={index}>
            {index > 0 && <Divider />}
            <ExceptionSection
              exception={exception}
              allowPreferred={allowPreferred}
              dayStartHour={dayStartHour}
            />
          </Fragment>
        ))}
      </View>
    </>
  );
  // Both branches share the same content and style, so a card looks alike whether or not it can be
  // pressed.
  if (!onPress) return <View style={style}>{content}</View>;
  return (
    <Touchable onPress={onPress} style={style}>
      {content}
    </Touchable>
  );
};

/**
 * The order in the card's style list matters: current comes after card, so its border and
 * background colours win while the width and radius stay.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    card: {
      overflow: "hidden",
      borderWidth: 2,
      borderRadius: 16,
      borderColor: colors.gray100,
      backgroundColor: colors.gray100,
    },
    // The availability in force stands out from past and coming ones.
    current: { borderColor: colors.divider, backgroundColor: colors.surface },
    days: { paddingHorizontal: 16, paddingVertical: 6 },
    warning: {
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      margin: 16,
      marginBottom: 0,
      padding: 12,
      borderRadius: 8,
      backgroundColor: colors.red50,
    },
    warningText: { flex: 1 },
  });
