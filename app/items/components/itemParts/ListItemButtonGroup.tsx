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
  /** Of each button, unless a single row has a longer label; as wide as its label if not given. */
  readonly buttonWidth?: number;
  /** Buttons in one row; all of them if not given. Further rows need a width. */
  readonly columns?: number;
  readonly accessibilityLabel: string;
  readonly "aria-busy"?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/** Joined buttons, of which the selected one is filled. The Tab key stops at one of them, the arrow keys reach the others. */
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
/** Of the border that two neighbours share. */
const BORDER = 2;

const styles = StyleSheet.create({
  group: { flexDirection: "row", flexWrap: "wrap", paddingLeft: BORDER, paddingTop: BORDER },
  button: { borderRadius: 0, marginLeft: -BORDER, marginTop: -BORDER, paddingHorizontal: 4 },
  topLeft: { borderTopLeftRadius: RADIUS },
  topRight: { borderTopRightRadius: RADIUS },
  bottomLeft: { borderBottomLeftRadius: RADIUS },
  bottomRight: { borderBottomRightRadius: RADIUS },
});
