/*
 * Draws a swatch for each colour option and ticks the chosen one. A press hands over the option's
 * value, and the tick moves once that value comes back from the caller.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components/Text";
import { getForegroundColor, layoutMetrics } from "../../../components/theme";
import { Touchable } from "../../../components/Touchable";
import { useTheme } from "../core/theme";
import { FormItem } from "./FormItem";
import type { ColorProps } from "./types";

export const ColorControl = ({ label, value, options, onChange }: ColorProps) => {
  const { colors } = useTheme();
  return (
    <FormItem label={label}>
      <View style={styles.row}>
        {options.map((option, index) => {
          // Compares values and not positions, so two options of one value are both ticked.
          const isChosen = option.value === value;
          // The value needn't be a colour: "warning" with the display colour "#FFCD00" is drawn
          // yellow, while `onChange` still gets "warning".
          const color = option.displayColor ?? option.value;
          return (
            <Touchable
              key={index}
              aria-label={option.label}
              aria-pressed={isChosen}
              onPress={() => onChange(option.value)}
              style={[styles.swatch, { borderColor: colors.divider, backgroundColor: color }]}
            >
              {isChosen && (
                <View style={[styles.frame, { borderColor: colors.background }]}>
                  <Text style={{ color: getForegroundColor(color) }}>✓</Text>
                </View>
              )}
            </Touchable>
          );
        })}
      </View>
    </FormItem>
  );
};

/**
 * The padding lets a rim of the swatch's colour show around the frame of the chosen one.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", flexWrap: "wrap", gap: 4 },
  swatch: {
    width: layoutMetrics.touchTarget,
    height: layoutMetrics.touchTarget,
    padding: 2,
    borderWidth: 1,
    borderRadius: 4,
  },
  frame: { flex: 1, alignItems: "center", justifyContent: "center", borderWidth: 2, borderRadius: 2 },
});
