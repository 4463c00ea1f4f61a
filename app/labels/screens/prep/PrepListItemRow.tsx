/*
 * Draws the table of a prep list: the header, and a row for each product with its usual quantity,
 * count, need and status. The rows keep no state of their own. Presses go back to the parent
 * together with the item, and `Status` picks between a print button, a tick and a note from the
 * status derived beforehand.
 */
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Icon,
  IconButton,
  layoutMetrics,
  Text,
  Touchable,
  useDynamicStyleSheet,
  useTranslationListener,
} from "../../../components";
import { t } from "../../../core/translator";
import type { PrepListItem } from "./usePrepList";

/** A count or the sales, with two decimal places at most. */
export const formatUnits = (units: number): string => String(Math.round(units * 100) / 100);

/**
 * Uses the same row and cell styles as the products, which keeps the titles above their columns.
 * The titles are also the keys, so no two may be the same.
 */
export const Header = () => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={[styles.row, styles.header]}>
      {[t("Item / Par"), t("On Hand"), t("Prep"), t("Status")].map((title) => (
        <Text key={title} variant="subtitle2" style={[styles.cell, styles.centred]}>
          {title}
        </Text>
      ))}
    </View>
  );
};

interface Props {
  readonly item: PrepListItem;
  readonly isPrinting: boolean;
  /**
   * Gets the item as an argument, so the parent can pass one function to all rows instead of a new
   * one for each, which would defeat `memo`.
   */
  readonly onOnHandPress: (item: PrepListItem) => void;
  readonly onPrintPress: (item: PrepListItem) => void;
}

export const PrepListItemRow = memo(({ item, isPrinting, onOnHandPress, onPrintPress }: Props) => {
  // The texts come from `t` and not from props, so without this a memoised row would keep the old
  // language after a switch.
  useTranslationListener();
  const styles = useDynamicStyleSheet(sheet);
  // `qty` is the amount at the usual sales, while `needed` follows the entered sales and the
  // count. With 4 at sales of 1000, entered sales of 2000 and 5 on hand, the row shows 4, 5 and 3.
  // Null is kept apart from 0 in both numbers: uncounted gives "Count" and a dash, a count of 0
  // gives 0.
  const { name, qty, unit, onHand, needed } = item;
  return (
    <View style={styles.row}>
      <View style={styles.cell}>
        <Text variant="subtitle2">{name}</Text>
        <Text variant="body2" style={styles.muted}>
          {`${formatUnits(qty)} ${unit}`}
        </Text>
      </View>
      <View style={styles.cell}>
        <Touchable
          aria-label={
            onHand === null
              ? t("Count {{name}}", { name })
              : t("{{name}}: {{count}} on hand", { name, count: formatUnits(onHand) })
          }
          onPress={() => onOnHandPress(item)}
          style={styles.box}
        >
          <Text numberOfLines={1} style={onHand === null && styles.muted}>
            {onHand === null ? t("Count") : formatUnits(onHand)}
          </Text>
        </Touchable>
      </View>
      <Text variant="h6" style={[styles.cell, styles.centred]}>
        {needed === null ? "–" : formatUnits(needed)}
      </Text>
      <View style={[styles.cell, styles.status]}>
        <Status {...{ item, isPrinting, onPrintPress }} />
      </View>
    </View>
  );
});

const Status = ({ item, isPrinting, onPrintPress }: Omit<Props, "onOnHandPress">) => {
  const styles = useDynamicStyleSheet(sheet);
  const { name, status } = item;
  // The button stays in place but is disabled while the label is on its way, so another press
  // can't send it again.
  if (status === "PRINT")
    return (
      <IconButton
        iconName="printer"
        accessibilityLabel={t("Print {{name}}", { name })}
        disabled={isPrinting}
        onPress={() => onPrintPress(item)}
      />
    );
  // Counted, and nothing is left to prep.
  if (status === "COMPLETE")
    return <Icon name="check-circle" style={styles.done} accessibilityLabel={t("Done")} />;
  // What remains is the product without a count, for which no need can be worked out.
  return (
    <Text variant="body2" style={[styles.muted, styles.centred]}>
      {t("Not counted")}
    </Text>
  );
};

/**
 * Cells share the width equally, and `minWidth: 0` lets them shrink below their content, so a long
 * name can't push the columns out of line.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: 72,
      flexDirection: "row",
      alignItems: "center",
      paddingHorizontal: 12,
      paddingVertical: 4,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: colors.divider,
    },
    header: { minHeight: 40, borderBottomWidth: 1 },
    cell: { flex: 1, minWidth: 0, paddingHorizontal: 4 },
    centred: { textAlign: "center" },
    status: { alignItems: "center" },
    box: {
      minHeight: layoutMetrics.touchTarget,
      alignItems: "center",
      justifyContent: "center",
      paddingHorizontal: 4,
      borderWidth: 1,
      borderRadius: layoutMetrics.borderRadius.sm,
      borderColor: colors.gray500,
    },
    muted: { color: colors.textMuted },
    done: { color: colors.green700 },
  });
