/*
 * Draws a reading that its caller has already worked out: prices on top if there are any, then the
 * net weight, then gross and tare. The price is calculated from the weight as it is written here,
 * not from the exact one, so that guests can check the total against the number they see.
 */
import { StyleSheet, View } from "react-native";
import { layoutMetrics, Text, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import type { UnitPrice } from "../../../rendering/values/price";
import { mass, type MassQuantity } from "../../../scale/mass";
import { CalculatedPrices } from "./CalculatedPrices";

interface Props {
  /** The weight without the container. */
  readonly value: MassQuantity;
  /**
   * Drawn only beside a tare other than zero, since without one it equals the weight above.
   */
  readonly grossWeight: MassQuantity;
  readonly tareValue: MassQuantity;
  /** Missing unless the label has a price by weight. */
  readonly priceItem?: UnitPrice;
  /**
   * Decimal places of the weights, and so of the amount that is priced too. With 2, a weight of
   * 1.005 kg is written and priced as 1.01.
   */
  readonly precision: number;
}

/** Shows the weight large enough to read from where people stand. */
export const ScaleReadingDisplay = ({ value, grossWeight, tareValue, priceItem, precision }: Props) => {
  const { colors } = useAppTheme();
  const write = (weight: MassQuantity) => `${weight.format(precision)} ${weight.unit}`;
  // Judged by the exact weight, not by the rounded text. Zero itself is no error.
  const isBelowZero = value.value < 0;
  const color = isBelowZero ? colors.error : colors.primary;
  // Below zero, gross and tare step back so that the weight alone stands out as the error.
  const besideColor = isBelowZero ? colors.textMuted : colors.primary;
  return (
    <View style={styles.display}>
      {priceItem && (
        <CalculatedPrices {...priceItem} amount={mass(Number(value.format(precision)), value.unit)} />
      )}
      <View accessible role="img" aria-label={write(value)} style={styles.headline}>
        <Text numberOfLines={1} style={[styles.weight, { color }]}>
          {value.format(precision)}
        </Text>
        <Text style={[styles.unit, { color }]}>{value.unit}</Text>
      </View>
      {tareValue.value !== 0 && (
        <View style={styles.beside}>
          <Text style={{ color: besideColor }}>
            {t("Gross")}: {write(grossWeight)}
          </Text>
          <Text style={{ color: besideColor }}>
            {t("Tare")}: {write(tareValue)}
          </Text>
        </View>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  display: { flexGrow: 1, justifyContent: "center", padding: layoutMetrics.padding.med },
  headline: { flexDirection: "row", alignItems: "baseline", justifyContent: "center" },
  weight: { flexShrink: 1, fontSize: 76, lineHeight: 88, fontVariant: ["tabular-nums"] },
  unit: { marginLeft: 2, fontSize: 24, lineHeight: 32, fontWeight: "600" },
  beside: { flexDirection: "row", flexWrap: "wrap", justifyContent: "space-between", columnGap: 16 },
});
