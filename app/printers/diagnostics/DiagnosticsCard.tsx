/*
 * Lays out named values as a grid with lines between the cells but none at the outer edge. The
 * number of columns follows the device and its orientation, the cell width follows from the
 * columns, and the lines follow from the place of each cell in the grid. While isLoading is set, a
 * loader takes the place of the grid.
 */
import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Divider,
  Heading,
  Loader,
  Orientation,
  Text,
  useDimensions,
  useDynamicStyleSheet,
} from "../../components";
import type { DisplayRow } from "./texts";

const getNumColumns = (isMobile: boolean, orientation: Orientation): number => {
  const isLandscape = orientation === Orientation.Landscape;
  if (isMobile) return isLandscape ? 3 : 2;
  return isLandscape ? 4 : 3;
};

interface Props {
  readonly title: string;
  readonly description: string;
  /**
   * The labels serve as keys of the cells, so they must differ within a card.
   */
  readonly data: readonly DisplayRow[];
  readonly isLoading?: boolean;
}

/** A card with values and their names. */
export const DiagnosticsCard = ({ title, description, data, isLoading = false }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { isMobile, orientation } = useDimensions();
  // Fewer values than columns share the full width: two values give two cells of 50%, not of 25%.
  const columns = Math.min(getNumColumns(isMobile, orientation), data.length);
  const lastRow = Math.ceil(data.length / columns) - 1;
  const getLines = (index: number) => {
    if (lastRow === 0) return undefined;
    // Seven values in three columns make lastRow 2. Index 6 stands alone in that row and, as the
    // last one, gets no line at its right.
    const isRightmost = (index + 1) % columns === 0 || index === data.length - 1;
    return {
      borderBottomWidth: Math.floor(index / columns) === lastRow ? 0 : 1,
      borderRightWidth: isRightmost ? 0 : 1,
    };
  };
  return (
    <View role="group" aria-label={title} style={styles.card}>
      <View style={styles.header}>
        <Heading level={2} variant="h6">
          {title}
        </Heading>
        <Text variant="body2">{description}</Text>
      </View>
      <Divider />
      {isLoading ? (
        <Loader containerStyle={styles.loader} />
      ) : (
        <View style={styles.cells}>
          {data.map(({ label, value }, index) => (
            <View key={label} style={[styles.cell, { width: `${100 / columns}%` }, getLines(index)]}>
              <Text variant="subtitle2">{label}</Text>
              <Text variant="body2">{value}</Text>
            </View>
          ))}
        </View>
      )}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    card: { borderWidth: 1, borderColor: colors.divider, borderRadius: 8, overflow: "hidden" },
    header: { gap: 4, padding: 16, backgroundColor: colors.gray100 },
    loader: { minHeight: 96 },
    cells: { flexDirection: "row", flexWrap: "wrap" },
    cell: { gap: 4, padding: 12, borderColor: colors.divider },
  });
