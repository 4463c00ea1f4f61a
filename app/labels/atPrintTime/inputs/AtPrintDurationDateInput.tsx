/*
 * Lets people move a day with a calendar, with buttons for one day less or more, or by typing a
 * number in a dialog. Each way first passes `withPermission`, which asks the template. Days from
 * the calendar and the buttons then go through `select`, which checks the range and either saves
 * or refuses with a reason. The dialog does its own range check and saves through `setValue`
 * directly.
 */
import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  IconButton,
  layoutMetrics,
  Text,
  Touchable,
  useDynamicStyleSheet,
  usePromisePortal,
} from "../../../components";
import { DateRangePicker } from "../../../components/dateRange/DateRangePicker";
import { fromSeconds, inTextLanguage } from "../../../core/time";
import { t } from "../../../core/translator";
import { useAtPrintTime } from "../AtPrintTimeProvider";
import { AtPrintTimeAdjustments, type DurationDateFields, getDaysFromToday } from "../state/durationDate";
import { DateValueEditModal } from "./DateValueEditModal";
import { validateDay } from "./validateDay";

interface Props {
  readonly value: DurationDateFields;
  readonly setValue: (value: DurationDateFields) => void;
}

/**
 * The plural form is picked by a positive count, so past days are negated first: -3 becomes "3
 * days ago" and -1 becomes "1 day ago".
 */
function describeDay(days: number): string {
  if (days === 0) return t("Today");
  return days > 0
    ? t({ one: "%{count} day", other: "%{count} days" }, { count: days })
    : t({ one: "1 day ago", other: "%{count} days ago" }, { count: -days });
}

/** Chooses a day by the number of days from today. The template says how far people may change it. */
export const AtPrintDurationDateInput = ({ value, setValue }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { showPortal } = usePromisePortal();
  const { refuse } = useAtPrintTime();
  // The three days are Unix times in seconds, so they go through `fromSeconds` before any work
  // with the calendar.
  const { current, minDate, maxDate, atPrintTimeAdjustments } = value;
  const day = fromSeconds(current);

  // Wraps a change into a press handler and returns it without running it. Only `None` refuses
  // here; limits on the range are left to `validateDay`.
  const withPermission = (change: () => void) => () => {
    if (atPrintTimeAdjustments === AtPrintTimeAdjustments.None)
      refuse(t("Template settings prohibit editing days."));
    else change();
  };
  // `validateDay` gives a message if the day isn't allowed. The spread keeps the limits and the
  // template's setting beside the new day.
  const select = (seconds: number) => {
    const error = validateDay(seconds, value);
    if (error) refuse(error);
    else setValue({ ...value, current: seconds });
  };
  // Steps from the chosen day, not from today: from the 10th, one more is the start of the 11th.
  // Whole calendar days are added, so a day of 23 or 25 hours doesn't upset the result.
  const step = (days: number) => withPermission(() => select(day.add(days, "day").startOf("day").unix()));
  const write = (seconds: number) => inTextLanguage(fromSeconds(seconds)).format("ll");
  // Tells people which days they can choose, instead of leaving a press outside the range without
  // an answer.
  const refuseDay = () =>
    refuse(t("Choose a day from %{first} to %{last}.", { first: write(minDate), last: write(maxDate) }));
  return (
    <View style={styles.area}>
      <DateRangePicker
        isSingleDayPicker
        autoScrollOnSelect
        startDate={day}
        maxStartDate={fromSeconds(minDate)}
        maxEndDate={fromSeconds(maxDate)}
        onInvalidPress={withPermission(refuseDay)}
        onChange={([chosen]) => withPermission(() => chosen && select(chosen.startOf("day").unix()))()}
      />
      <View style={styles.bar}>
        <IconButton
          iconName="minus"
          accessibilityLabel={t("One day less")}
          onPress={step(-1)}
          style={styles.step}
        />
        <Touchable
          aria-label={t("Edit days")}
          onPress={withPermission(() => showPortal(DateValueEditModal, { value, onSave: setValue }))}
          style={styles.days}
        >
          <Text variant="h6" role="status">
            {describeDay(getDaysFromToday(current))}
          </Text>
        </Touchable>
        <IconButton
          iconName="plus"
          accessibilityLabel={t("One day more")}
          onPress={step(1)}
          style={styles.step}
        />
      </View>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    area: { flex: 1, backgroundColor: colors.background },
    bar: {
      height: layoutMetrics.mainTarget,
      flexDirection: "row",
      alignItems: "stretch",
      borderTopWidth: 1,
      borderTopColor: colors.divider,
    },
    step: { width: 72, borderRadius: 0 },
    days: {
      flex: 1,
      alignItems: "center",
      justifyContent: "center",
      borderLeftWidth: 1,
      borderRightWidth: 1,
      borderColor: colors.divider,
    },
  });
