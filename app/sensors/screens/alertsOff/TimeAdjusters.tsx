/*
 * Gives a time three pairs of minus and plus buttons, for hours, days and weeks. A press turns the
 * seconds into a DateTime, moves it by one unit and reports the new seconds; the time itself stays
 * with the parent. Nothing here limits the result, so a press can put the end before the start,
 * and the form has to report that.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import { SegmentedButtonGroup } from "../../../components/SegmentedButtonGroup";
import { type DateTime, fromSeconds } from "../../../core/time";
import { t } from "../../../core/translator";

interface Props {
  /** The word for the start or the end, for the names of the buttons. */
  readonly type: string;
  /** Unix seconds. */
  readonly time: number;
  readonly onChange: (time: number) => void;
}

/** Buttons that move a time by whole hours, days and weeks. */
export const TimeAdjusters = ({ type, time, onChange }: Props) => {
  // Starts from the time that was passed in, so the parent has to hand each new time back before
  // the next press can add to it. A day less turns 11:30 into 11:30 on the day before.
  const move = (add: (date: DateTime) => DateTime) => onChange(add(fromSeconds(time)).unix());
  return (
    <View style={styles.row}>
      <Adjuster type={type} title={t("Hours")} onMove={(by) => move((date) => date.add(by, "hour"))} />
      <Adjuster type={type} title={t("Days")} onMove={(by) => move((date) => date.add(by, "day"))} />
      <Adjuster type={type} title={t("Weeks")} onMove={(by) => move((date) => date.add(by, "week"))} />
    </View>
  );
};

interface AdjusterProps {
  readonly type: string;
  readonly title: string;
  readonly onMove: (by: 1 | -1) => void;
}

const Adjuster = ({ type, title, onMove }: AdjusterProps) => {
  // In lower case because the unit ends up inside a sentence: the type "end" and the title "Hours"
  // give "Increase end hours by 1".
  const names = { type, unit: title.toLowerCase() };
  return (
    <View style={styles.adjuster}>
      <Text variant="subtitle2">{title}</Text>
      <SegmentedButtonGroup
        containerStyle={styles.buttons}
        buttons={[
          {
            label: "-",
            accessibilityLabel: t("Decrease %{type} %{unit} by 1", names),
            onPress: () => onMove(-1),
          },
          {
            label: "+",
            accessibilityLabel: t("Increase %{type} %{unit} by 1", names),
            onPress: () => onMove(1),
          },
        ]}
      />
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", justifyContent: "space-evenly", gap: 8 },
  adjuster: { flex: 1, maxWidth: 112, alignItems: "center", gap: 4 },
  buttons: { alignSelf: "stretch" },
});
