/*
 * Draws grey bars in the place of a list's header and items until the data is there. The rows can
 * also be used without the header, and they share one style sheet with the full outline.
 */
import { type DimensionValue, StyleSheet, View } from "react-native";
import { type AppTheme, useDynamicStyleSheet } from "../../components/theme";
import { t } from "../../core/translator";
import { HEADER_HEIGHT } from "./headerSheet";

/**
 * One row is drawn for each entry. The widths also serve as React keys, so they must differ from
 * each other.
 */
const WIDTHS: readonly DimensionValue[] = ["28%", "36%", "22%", "42%"];

/** The outline of a list while it is read. */
export const ListDisplayPlaceholder = () => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View role="status" aria-label={t("Loading")} style={styles.screen}>
      <View style={styles.header}>
        <View style={[styles.headerBar, { width: "33%" }]} />
        <View style={styles.headerLine}>
          <View style={[styles.headerBar, { width: "18%" }]} />
          <View style={[styles.headerBar, { width: "18%" }]} />
        </View>
      </View>
      <ListItemsPlaceHolder />
    </View>
  );
};

/**
 * Returns a bare array of rows, so the parent decides on the container and on any loading label
 * for screen readers.
 */
export const ListItemsPlaceHolder = () =>
  WIDTHS.map((width) => <ListItemPlaceholder key={String(width)} width={width} />);

const ListItemPlaceholder = ({ width }: { readonly width: DimensionValue }) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.row}>
      <View style={[styles.bar, { width }]} />
    </View>
  );
};

/**
 * The header takes its least height from the same constant that `headerSheet` exports, so a change
 * there reaches the outline too.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    screen: { flex: 1 },
    header: {
      minHeight: HEADER_HEIGHT,
      justifyContent: "center",
      gap: 8,
      paddingHorizontal: 16,
      backgroundColor: colors.blue500,
    },
    headerLine: { flexDirection: "row", gap: 8 },
    headerBar: { height: 12, borderRadius: 6, backgroundColor: colors.white6 },
    row: {
      minHeight: 156,
      padding: 16,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
      backgroundColor: colors.surface,
    },
    bar: { height: 25, borderRadius: 8, backgroundColor: colors.gray200 },
  });
