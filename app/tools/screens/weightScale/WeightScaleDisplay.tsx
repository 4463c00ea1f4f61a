/*
 * Draws one weight in one unit, large for the gallery or small with the name of the unit for the
 * grid. The reading, the tare and the shown unit may each be in a different unit, and are brought
 * together here on each render. Nothing is stored, so a new tare or reading takes effect at once.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, Text, useDimensions, useDynamicStyleSheet } from "../../../components";
import { t } from "../../../core/translator";
import { type MassUnit, mass } from "../../../scale/mass";
import type { WeightReading } from "../../../scale/scaleFormats";

export interface Tare {
  readonly value: number;
  readonly unit: MassUnit;
}

interface Props {
  readonly reading: WeightReading | null;
  readonly tare: Tare;
  readonly massUnit: MassUnit;
  /** For the grid of all units: smaller, with the name of the unit. */
  readonly small?: boolean;
}

/**
 * A function rather than a constant, so that the names are translated when they are drawn and not
 * when the module loads. The record type demands a name for each mass unit.
 */
const getUnitNames = (): Readonly<Record<MassUnit, string>> => ({
  kg: t("Kilograms"),
  g: t("Grams"),
  mg: t("Milligrams"),
  lb: t("Pounds"),
  oz: t("Ounces"),
  ct: t("Carots"),
  dr: t("Drams"),
  tol: t("Tola"),
});

/** Shows the weight without the tare. */
export const WeightScaleDisplay = ({ reading, tare, massUnit, small = false }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { isMobile } = useDimensions();
  const [large, unit] = isMobile ? (["a3", "h5"] as const) : (["a1", "h3"] as const);
  const [tiny, tinyUnit] = isMobile ? (["subtitle1", "caption"] as const) : (["h3", "h6"] as const);
  // Converts to the shown unit first, so the difference is formatted in it: 1 kg less a tare of
  // 250 g gives 750000.00 in mg. The result may be negative once a tared item is taken off. It is
  // null only without a reading, which shows dashes and no unit; a reading of zero still shows
  // 0.00.
  const weight =
    reading && mass(reading.value, reading.unit).as(massUnit).subtract(tare.value, tare.unit).format(2);
  return (
    <View style={styles.display}>
      <View style={styles.weight}>
        <Text numberOfLines={1} variant={small ? tiny : large} style={styles.number}>
          {weight ?? "---"}
        </Text>
        {weight !== null && (
          <Text variant={small ? tinyUnit : unit} style={styles.unit}>
            {massUnit}
          </Text>
        )}
      </View>
      {small && (
        <Text variant={isMobile ? "caption" : "body1"} style={styles.name}>
          {getUnitNames()[massUnit]}
        </Text>
      )}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    display: { flex: 1, alignItems: "center", justifyContent: "center", padding: 4 },
    weight: { maxWidth: "100%", flexDirection: "row", alignItems: "baseline", gap: 4 },
    number: { flexShrink: 1, fontVariant: ["tabular-nums"], color: colors.primary },
    unit: { color: colors.primary },
    name: { color: colors.textMuted },
  });
