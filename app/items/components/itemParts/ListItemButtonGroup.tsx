import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { moveAmongRadios } from "../../../components/focus";
import { useSingleTap } from "../../../components/useSingleTap";
import { ListItemButton } from "./ListItemButton";

interface Props<Value extends string | number> {
  readonly options: readonly { readonly label: string; readonly value: Value }[];
  readonly selected: Value | null | undefined;
  readonly onPress: (value: Value) => void;
  readonly color?: string;
  readonly disabled?: boolean;
  readonly textUppercase?: boolean;
  /** Width of each button, or more in a single row with a longer label. By default a button is as wide as its label. */
  readonly buttonWidth?: number;
  /** How many buttons stand in a row; by default all. More than one row needs `buttonWidth`. */
  readonly columns?: number;
  readonly accessibilityLabel: string;
  readonly "aria-busy"?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/** Joined buttons, the selected one filled. Tab reaches one of them, the arrow keys the others. */
export const ListItemButtonGroup = <Value extends string | number>({
  options,
  selected,
  onPress,
  columns = options.length,
  accessibilityLabel,
  "aria-busy": isBusy,
  buttonWidth,
  style,
  ...button
}: Props<Value>) => {
  const choose = useSingleTap(onPress);
  const lastRow = Math.floor((options.length - 1) / columns) * columns;
  const tabStop = Math.max(
    options.findIndex(({ value }) => value === selected),
    0,
  );
  const isOneRow = columns >= options.length;
  const rowWidth = buttonWidth === undefined || isOneRow ? null : { width: columns * buttonWidth + BORDER };
  const width = buttonWidth === undefined ? undefined : buttonWidth + BORDER;
  return (
    <View
      role="radiogroup"
      onKeyDown={moveAmongRadios}
      aria-label={accessibilityLabel}
      aria-busy={isBusy}
      style={[styles.group, rowWidth, style]}
    >
      {options.map(({ label, value }, index) => (
        <ListItemButton
          {...button}
          key={value}
          role="radio"
          aria-checked={value === selected}
          tabIndex={index === tabStop ? 0 : -1}
          label={label}
          outlined={value !== selected}
          onPress={() => choose(value)}
          style={[
            styles.button,
            { minWidth: width },
            !isOneRow && { width },
            index === 0 && styles.topLeft,
            index === columns - 1 && styles.topRight,
            index === lastRow && styles.bottomLeft,
            index === options.length - 1 && styles.bottomRight,
          ]}
        />
      ))}
    </View>
  );
};

const RADIUS = 10;
/** Width of the border that two neighbouring buttons share. */
const BORDER = 2;

const styles = StyleSheet.create({
  group: { flexDirection: "row", flexWrap: "wrap", paddingLeft: BORDER, paddingTop: BORDER },
  button: { borderRadius: 0, marginLeft: -BORDER, marginTop: -BORDER, paddingHorizontal: 4 },
  topLeft: { borderTopLeftRadius: RADIUS },
  topRight: { borderTopRightRadius: RADIUS },
  bottomLeft: { borderBottomLeftRadius: RADIUS },
  bottomRight: { borderBottomRightRadius: RADIUS },
});
