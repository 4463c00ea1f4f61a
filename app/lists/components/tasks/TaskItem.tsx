import { StyleSheet, View } from "react-native";
import { Icon, Text, Touchable } from "../../../components";
import { layoutMetrics, useAppTheme } from "../../../components/theme";
import { useSingleTap } from "../../../components/useSingleTap";

export interface Task {
  readonly title: string;
  /** Names the lists in which the item stands. */
  readonly description?: string | null;
}

interface Props extends Task {
  readonly isChecked: boolean;
  readonly isCollapsed: boolean;
  readonly onPress: () => void;
}

/** One thing to look at, ticked off with a press. */
export const TaskItem = ({ title, description, isChecked, isCollapsed, onPress }: Props) => {
  const { colors } = useAppTheme();
  const toggle = useSingleTap(onPress);
  if (isCollapsed) return null;
  return (
    <Touchable
      role="checkbox"
      aria-checked={isChecked}
      aria-label={description ? `${title}, ${description}` : title}
      onPress={() => toggle()}
      style={styles.row}
    >
      <Icon
        name={isChecked ? "checkbox-marked" : "checkbox-blank-outline"}
        color={isChecked ? colors.green700 : colors.textMuted}
      />
      <View style={styles.texts}>
        <Text style={isChecked && { color: colors.textMuted }}>{title}</Text>
        {description && (
          <Text variant="body2" style={{ color: colors.textMuted }}>
            {description}
          </Text>
        )}
      </View>
    </Touchable>
  );
};

const styles = StyleSheet.create({
  row: {
    minHeight: layoutMetrics.mainTarget,
    flexDirection: "row",
    alignItems: "center",
    gap: 16,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  texts: { flex: 1, minWidth: 0 },
});
