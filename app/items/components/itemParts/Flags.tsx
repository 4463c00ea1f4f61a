/*
 * Shows the flags of an answer as short coloured symbols, in rows of at most three. The list is
 * sorted and cut into rows on render, and each flag then checks its own colour against the theme's
 * surface. Both components are memoized, so they render again only when their props or the theme
 * they read change.
 */
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import {
  READABLE,
  formatColor,
  getContrast,
  getForegroundColor,
  useAppTheme,
} from "../../../components/theme";
import { t } from "../../../core/translator";

interface ResultFlag {
  readonly id: string;
  readonly itemFlag?: { readonly symbol?: string | null; readonly color?: string | null } | null;
}

interface Props {
  readonly flagsToDisplay: readonly ResultFlag[] | null | undefined;
}

const IN_A_ROW = 3;

/** The flags that the saved answer has raised. */
export const Flags = memo(({ flagsToDisplay }: Props) => {
  // toSorted makes a copy, which leaves the array from the props untouched. The arguments are
  // swapped for a descending order: A, C, B becomes C, B, A, and flags without a symbol come last.
  const flags = (flagsToDisplay ?? []).toSorted((a, b) => compareSymbols(b, a));
  // Seven flags give ceil(7 / 3) = 3 rows, with 3, 3 and 1 flags; none give no rows.
  const rows = Array.from({ length: Math.ceil(flags.length / IN_A_ROW) }, (_, row) =>
    flags.slice(row * IN_A_ROW, (row + 1) * IN_A_ROW),
  );
  return (
    <View style={styles.column}>
      {rows.map((row) => (
        <View key={row[0]?.id} style={styles.row}>
          {row.map(({ id, itemFlag }) => (
            <Flag key={id} symbolText={itemFlag?.symbol ?? ""} color={formatColor(itemFlag?.color)} />
          ))}
        </View>
      ))}
    </View>
  );
});

const compareSymbols = (a: ResultFlag, b: ResultFlag): number =>
  (a.itemFlag?.symbol ?? "").localeCompare(b.itemFlag?.symbol ?? "");

interface FlagProps {
  readonly symbolText: string;
  readonly color: string | undefined;
}

/** A flag in the colour chosen for it. Where that is hard to read, the text gets a background. */
const Flag = memo(({ symbolText, color }: FlagProps) => {
  const { colors } = useAppTheme();
  // Without a colour this is falsy, so the text keeps its default colour and gets no background.
  const isFaint = color && getContrast(color, colors.surface) < READABLE;
  return (
    <Text
      role="img"
      aria-label={`${t("Item flag")} ${symbolText}`}
      variant="subtitle1"
      style={[
        color ? { color } : null,
        isFaint && [styles.ground, { backgroundColor: getForegroundColor(color) }],
      ]}
    >
      {symbolText}
    </Text>
  );
});

const styles = StyleSheet.create({
  column: { justifyContent: "center" },
  row: { flexDirection: "row", gap: 4 },
  ground: { minWidth: 24, paddingHorizontal: 4, borderRadius: 12, textAlign: "center" },
});
