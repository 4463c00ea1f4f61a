/*
 * Draws two prices side by side: that of one unit, and the total for the amount given. It keeps no
 * state and works both texts out at each render. To a screen reader each price is one image, whose
 * label says which of the two it is.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import { round, writeNumber } from "../../../core/expression";
import { t } from "../../../core/translator";
import type { UnitPrice } from "../../../rendering/values/price";
import type { MassQuantity } from "../../../scale/mass";

interface Props extends UnitPrice {
  /** As the label states it, or guests would see another price than they pay. */
  readonly amount: MassQuantity;
}

/** The price of one unit, and that of the weight. */
export const CalculatedPrices = ({ currency, price, unit, amount }: Props) => {
  const unitPrice = `${currency}${writeNumber(price)}`;
  // The amount is converted to the unit of the price first. At 2 per kg, 1.005 kg that the label
  // states as 1.01 kg costs $2.02 and not $2.01.
  const total = `${currency}${round(amount.as(unit).value * price, 2).toFixed(2)}`;
  return (
    <View style={styles.row}>
      <View
        accessible
        role="img"
        aria-label={t("unit price: %{unitPrice}", { unitPrice })}
        style={styles.amount}
      >
        <Text variant="h4">{unitPrice}</Text>
        <Text variant="subtitle1">/ {unit}</Text>
      </View>
      <View accessible role="img" aria-label={t("total: %{total}", { total })} style={styles.amount}>
        <Text variant="h4">{total}</Text>
        <Text variant="subtitle1">{t("total")}</Text>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", flexWrap: "wrap" },
  amount: { flex: 1, flexDirection: "row", alignItems: "baseline", justifyContent: "center", gap: 4 },
});
