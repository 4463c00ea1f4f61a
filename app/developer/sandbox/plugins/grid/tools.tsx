/*
 * Two toolbar chips that change the grid through its context: one for switching it on and off and
 * for its size, one for its type. They hold no state, so chips and grid can't disagree.
 */
import { use } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Icon } from "../../../../components/icon/Icon";
import { layoutMetrics } from "../../../../components/theme";
import { getNext } from "../../core/getNext";
import { useTheme } from "../../core/theme";
import { Chip } from "../../frame/Chip";
import { GRID_SIZE_OPTIONS, GRID_TYPE, GridPluginContext } from "./GridPluginContext";

/**
 * Skips the middle size. The first and third entries are taken, so the list has to stay in
 * ascending order.
 */
const [SMALLEST, , LARGEST] = GRID_SIZE_OPTIONS;

/** Each press leads on: the grid is switched on, gets larger, and is switched off after the largest size. */
export const SizeChip = ({ style }: { readonly style?: StyleProp<ViewStyle> }) => {
  const { enabled, size, setEnabled, setSize } = use(GridPluginContext);
  const goOn = () => {
    // Returns before the size is touched, so the first press shows the grid at the size already
    // set, 20 at the start.
    if (!enabled) return setEnabled(true);
    // There is no return here: in the press that switches the grid off, the size moves on from 50
    // as well.
    if (size >= LARGEST) setEnabled(false);
    setSize(getNext<number>(GRID_SIZE_OPTIONS, size));
  };
  // The icon grows with the grid: 10 for a size of 10, 14 for 20, and the full icon size for 50.
  const iconSize = size <= SMALLEST ? 10 : size < LARGEST ? 14 : layoutMetrics.icon.med;
  return (
    <Chip aria-label={enabled ? `Grid of ${size}` : "Grid off"} onPress={goOn} style={style}>
      <View style={styles.icon}>
        {enabled ? <Icon name="grid" size={iconSize} /> : <Icon name="grid-off" />}
      </View>
    </Chip>
  );
};

export const TypeChip = () => {
  const { colors } = useTheme();
  const { enabled, type, setType } = use(GridPluginContext);
  return (
    <Chip
      aria-label={type === "dot" ? "Dots" : "Lines"}
      disabled={!enabled}
      onPress={() => setType(getNext(GRID_TYPE, type))}
    >
      <Icon
        name={type === "dot" ? "dots-grid" : "grid-large"}
        color={enabled ? colors.text : colors.disabled}
      />
    </Chip>
  );
};

/**
 * The fixed height keeps the chip from changing its height as the icon grows.
 */
const styles = StyleSheet.create({ icon: { height: layoutMetrics.icon.med, justifyContent: "center" } });
