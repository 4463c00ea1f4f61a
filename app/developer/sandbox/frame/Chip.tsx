import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components/Text";
import { layoutMetrics } from "../../../components/theme";
import { Touchable, type TouchableProps } from "../../../components/Touchable";
import { useTheme } from "../core/theme";

interface Props extends Omit<TouchableProps, "children"> {
  /** Shown in place of the children. */
  readonly text?: string;
  /** For a chip that can be on or off. */
  readonly isSelected?: boolean;
  /** An icon or a text. */
  readonly children?: ReactNode;
}

export const Chip = ({ children, text, isSelected, style, ...rest }: Props) => {
  const { colors } = useTheme();
  const content = text ?? children;
  return (
    <Touchable aria-pressed={isSelected} {...rest} style={[styles.area, style]}>
      <View
        style={[
          styles.chip,
          { borderColor: isSelected ? colors.text : colors.divider },
          isSelected && { backgroundColor: colors.surface },
        ]}
      >
        {typeof content === "string" ? (
          <Text variant="body2" numberOfLines={1} style={{ color: colors.text }}>
            {content}
          </Text>
        ) : (
          content
        )}
      </View>
    </Touchable>
  );
};

const styles = StyleSheet.create({
  // Makes the area for a finger larger than the chip looks.
  area: {
    minWidth: layoutMetrics.touchTarget,
    minHeight: layoutMetrics.touchTarget,
    maxWidth: "100%",
    justifyContent: "center",
  },
  chip: {
    minHeight: 34,
    alignItems: "center",
    justifyContent: "center",
    paddingHorizontal: 8,
    borderWidth: 1,
    borderRadius: 4,
  },
});
