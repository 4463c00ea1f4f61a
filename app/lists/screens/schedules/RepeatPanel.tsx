/*
 * Draws the details of a repetition: chips for the days of the week or month, or wheels for a
 * count and a unit. The panels keep no state of their own. They show the option they are given and
 * answer a tap or turn with a complete new option, which the parent must pass back for the change
 * to be seen.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import { Chip } from "../../../components/Chip";
import { WheelPicker } from "../../../components/time/WheelPicker";
import { getWeekDayByIndex } from "../../../core/time/calendar";
import { formatInTwoDigitString } from "../../../core/time/durations";
import { t } from "../../../core/translator";
import { DATES, type RepeatOption, WEEKDAYS } from "./repeat";

/**
 * Picks the variant of the union with this type, so each panel can read its own fields without a
 * check.
 */
type Option<Type> = Extract<RepeatOption, { readonly type: Type }>;
interface Props<Chosen = RepeatOption> {
  readonly repeatOption: Chosen;
  readonly setRepeatOption: (option: RepeatOption) => void;
}

interface DaysProps {
  readonly all: readonly number[];
  readonly chosen: readonly number[];
  readonly getLabel: (day: number) => string;
  readonly onChange: (days: readonly number[]) => void;
}

/**
 * Filters all days instead of adding to the chosen ones, so the result keeps the order of `all`
 * and has no day twice. With all [1, 2, 3] and chosen [3], a tap on 1 gives [1, 3], and a second
 * tap on 1 gives [3] again.
 */
const DayChips = ({ all, chosen, getLabel, onChange }: DaysProps) => (
  <View style={styles.chips}>
    {all.map((day) => {
      const isChosen = chosen.includes(day);
      return (
        <Chip
          key={day}
          selected={isChosen}
          allowPressWhenSelected
          onPress={() =>
            onChange(all.filter((other) => (other === day ? !isChosen : chosen.includes(other))))
          }
        >
          {getLabel(day)}
        </Chip>
      );
    })}
  </View>
);

/**
 * Having no day is allowed here and shows a hint, so the last chip can be taken off before another
 * is chosen.
 */
const WeeklyComponent = ({ repeatOption, setRepeatOption }: Props<Option<"Weekly">>) => (
  <>
    {repeatOption.days.length === 0 && <Text>{t("Select which day(s) of the week to repeat...")}</Text>}
    <DayChips
      all={WEEKDAYS}
      chosen={repeatOption.days}
      getLabel={(day) => getWeekDayByIndex(day) ?? ""}
      onChange={(days) => setRepeatOption({ type: "Weekly", days })}
    />
  </>
);

/**
 * February lacks day 30 in any year but has a 29th in leap years, so choosing 29 alone doesn't
 * bring up the note below.
 */
const SHORTEST_MONTH_WITHOUT = 30;

const MonthlyComponent = ({ repeatOption: { days }, setRepeatOption }: Props<Option<"Monthly">>) => (
  <>
    {days.length === 0 && <Text>{t("Select which day(s) of the month to repeat...")}</Text>}
    <DayChips
      all={DATES}
      chosen={days}
      getLabel={formatInTwoDigitString}
      onChange={(chosen) => setRepeatOption({ type: "Monthly", days: chosen })}
    />
    {days.some((day) => day >= SHORTEST_MONTH_WITHOUT) && (
      <Text variant="body2">{t("Automatically adjusts to last day of the month for shorter months.")}</Text>
    )}
  </>
);

/**
 * A label's position plus one must be its count, as the wheel below converts in both directions
 * that way. A count of 3 selects position 2, and position 2 gives 3. A count above 7, such as 10,
 * is shown as 7 but isn't changed until the wheel reports a choice.
 */
const COUNTS = ["1", "2", "3", "4", "5", "6", "7"];
/**
 * In the same order as the labels "Days" and "Weeks" of the wheel, which knows only positions.
 */
const UNITS = ["DAY", "WEEK"] as const;

/**
 * The first wheel has a single entry and no handler: it only completes the sentence. The other two
 * copy the option and replace one field, so turning one wheel keeps the value of the other.
 */
const CustomComponent = ({ repeatOption, setRepeatOption }: Props<Option<"Custom">>) => (
  <View style={styles.wheels}>
    <View style={styles.wheel}>
      <WheelPicker data={[t("Every")]} selectedItemPosition={0} accessibilityLabel={t("Every")} />
    </View>
    <View style={styles.wheel}>
      <WheelPicker
        accessibilityLabel={t("Number")}
        data={COUNTS}
        selectedItemPosition={Math.min(repeatOption.count, COUNTS.length) - 1}
        onItemSelected={(position) => setRepeatOption({ ...repeatOption, count: position + 1 })}
      />
    </View>
    <View style={styles.wheel}>
      <WheelPicker
        accessibilityLabel={t("Unit")}
        data={[t("Days"), t("Weeks")]}
        selectedItemPosition={UNITS.indexOf(repeatOption.unit)}
        onItemSelected={(position) => setRepeatOption({ ...repeatOption, unit: UNITS[position] ?? "DAY" })}
      />
    </View>
  </View>
);

/** The choices for one way of repeating, such as the days of the week. */
export const RepeatPanel = ({ repeatOption, setRepeatOption }: Props) => {
  // Goes by the type of the option itself, which also narrows it to what the panel accepts.
  switch (repeatOption.type) {
    case "Weekly":
      return <WeeklyComponent repeatOption={repeatOption} setRepeatOption={setRepeatOption} />;
    case "Monthly":
      return <MonthlyComponent repeatOption={repeatOption} setRepeatOption={setRepeatOption} />;
    case "Custom":
      return <CustomComponent repeatOption={repeatOption} setRepeatOption={setRepeatOption} />;
    // A daily repetition has nothing more to choose.
    default:
      return null;
  }
};

const styles = StyleSheet.create({
  chips: { flexDirection: "row", flexWrap: "wrap" },
  wheels: { flexDirection: "row", maxWidth: 320 },
  wheel: { flex: 1 },
});
