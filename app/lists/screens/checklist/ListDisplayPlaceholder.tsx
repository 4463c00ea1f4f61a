import { type DimensionValue, StyleSheet, View } from "react-native";
import { type AppTheme, useDynamicStyleSheet } from "../../../components/theme";
import { t } from "../../../core/translator";
import { HEADER_HEIGHT } from "./header/sheet";

const WIDTHS: readonly DimensionValue[] = ["28%", "36%", "22%", "42%"];

/** The outline of a list while it is read. */
export const ListDisplayPlaceholder = () => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View role="status" aria-label={t("Loading")} style={styles.screen}>
      <View style={styles.header} />
      {WIDTHS.map((width) => (
        <View key={String(width)} style={styles.row}>
          <View style={[styles.bar, { width }]} />
        </View>
      ))}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    screen: { flex: 1 },
    header: { height: HEADER_HEIGHT, backgroundColor: colors.blue500 },
    row: {
      height: 80,
      justifyContent: "center",
      paddingHorizontal: 16,
      borderBottomWidth: 1,
      borderBottomColor: colors.gray200,
      backgroundColor: colors.surface,
    },
    bar: { height: 16, borderRadius: 8, backgroundColor: colors.gray200 },
  });
