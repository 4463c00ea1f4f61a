import { type ComponentType, type ReactElement, type ReactNode, useState } from "react";
import { FlatList, type StyleProp, View, type ViewStyle } from "react-native";
import { TEXT_SCALE } from "./theme";

/** From the least width to the number of columns: {0: 1, 414: 2, 1024: 3}. Larger texts need wider ones. */
export type Breakpoints = Readonly<Record<number, number>>;

export const getColumns = (breakpoints: Breakpoints, width: number): number => {
  const reached = Object.keys(breakpoints)
    .map(Number)
    .filter((least) => least * TEXT_SCALE <= width);
  return breakpoints[Math.max(...reached)] ?? 1;
};

const CELL = { flex: 1, minWidth: 0 } as const;

interface Props<Item> {
  readonly data: readonly Item[];
  readonly renderItem: (item: Item) => ReactNode;
  readonly keyExtractor: (item: Item) => string;
  readonly breakpoints: Breakpoints;
  readonly cellStyle?: StyleProp<ViewStyle>;
  readonly style?: StyleProp<ViewStyle>;
  /** Called when the last cards come near. */
  readonly onEndReached?: () => void;
  readonly ListFooterComponent?: ComponentType | ReactElement;
  readonly accessible?: boolean;
  readonly accessibilityLabel?: string;
}

/** Cards in as many columns as its own width allows. Only what is near the screen is drawn. */
export const ResponsiveGrid = <Item,>({
  data,
  renderItem,
  keyExtractor,
  breakpoints,
  cellStyle,
  style,
  onEndReached,
  ListFooterComponent,
  accessible,
  accessibilityLabel,
}: Props<Item>) => {
  const [width, setWidth] = useState(0);
  const columns = getColumns(breakpoints, width);
  const rows = Array.from({ length: Math.ceil(data.length / columns) }, (_, row) =>
    data.slice(row * columns, (row + 1) * columns),
  );
  return (
    <View
      accessible={accessible}
      aria-label={accessibilityLabel}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={[{ flex: 1 }, style]}
    >
      {width > 0 && (
        <FlatList
          data={rows}
          keyExtractor={(row) => row.map(keyExtractor).join()}
          onEndReached={onEndReached}
          ListFooterComponent={ListFooterComponent}
          renderItem={({ item: row }) => (
            <View style={{ flexDirection: "row" }}>
              {row.map((item) => (
                <View key={keyExtractor(item)} style={[CELL, cellStyle]}>
                  {renderItem(item)}
                </View>
              ))}
              {/* Empty cells fill up the last row, or its cards would be wider than the others. */}
              {Array.from({ length: columns - row.length }, (_, index) => (
                <View key={index} style={[CELL, cellStyle]} />
              ))}
            </View>
          )}
        />
      )}
    </View>
  );
};
