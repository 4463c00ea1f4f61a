/*
 * Two wheels side by side choose a number from 1 to 100 and a unit. The owner holds the value: a
 * turn of either wheel reports a whole interval, made of the new entry and the other part of the
 * current value.
 */
import { StyleSheet, View } from "react-native";
import { findIntervalUnit, type Interval, INTERVAL_UNITS } from "../../core/time/intervals";
import { t } from "../../core/translator";
import { WheelPicker } from "./WheelPicker";

interface Props {
  /** The unit may be written in any case. */
  readonly value?: readonly [count: number, unit: string];
  readonly onChange: (interval: Interval) => void;
}

const COUNTS = Array.from({ length: 100 }, (_, at) => String(at + 1));

/**
 * The order has to be that of INTERVAL_UNITS, since a unit is found by its position there and
 * these texts are only shown. Being a function, it translates at each render and not once on
 * import.
 */
const getUnitTexts = (): readonly string[] => [t("Minutes"), t("Hours"), t("Days"), t("Weeks"), t("Months")];

/** Lets people choose how far ahead something is, such as 2 hours. */
export const RelativeMomentSelector = ({ value: [count, name] = [1, "Minutes"], onChange }: Props) => {
  // A name that is no known unit counts as minutes.
  const unit = findIntervalUnit(name) ?? "Minutes";
  return (
    <View style={styles.wheels}>
      <View style={styles.wheel}>
        <WheelPicker
          accessibilityLabel={t("Number")}
          data={COUNTS}
          selectedItemPosition={Math.min(Math.max(count, 1), COUNTS.length) - 1}
          onItemSelected={(position) => onChange([position + 1, unit])}
        />
      </View>
      <View style={styles.wheel}>
        <WheelPicker
          accessibilityLabel={t("Unit")}
          data={getUnitTexts()}
          selectedItemPosition={INTERVAL_UNITS.indexOf(unit)}
          onItemSelected={(position) => onChange([count, INTERVAL_UNITS[position] ?? unit])}
        />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  wheels: { width: "100%", maxWidth: 280, flexDirection: "row", justifyContent: "center", marginBottom: 16 },
  wheel: { flex: 1 },
});
