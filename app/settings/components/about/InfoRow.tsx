/*
 * Shows a name and its value in one row, which can be pressed when an action is given. Both forms
 * share the same content and container style, so they line up in a list.
 */
import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Icon,
  type IconName,
  layoutMetrics,
  Text,
  Touchable,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../../components";

interface Props {
  readonly name: string;
  readonly value: string;
  /** For a press on the row or its icon. */
  readonly action?: { readonly label: string; readonly icon: IconName; readonly onPress: () => void };
}

export const InfoRow = ({ name, value, action }: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const content = (
    <>
      <Text variant="subtitle1" style={styles.keyText}>
        {name}
      </Text>
      <View style={styles.value}>
        <Text variant="subtitle2" style={styles.valueText}>
          {value}
        </Text>
        {action && <Icon name={action.icon} size={layoutMetrics.icon.sm} color={colors.primary} />}
      </View>
    </>
  );
  // Without an action the row is a plain view, so it does not present itself as something to
  // press.
  if (!action) return <View style={styles.rowContainer}>{content}</View>;
  // The label joins the action and the value, such as "Change: Kitchen", since the icon alone does
  // not say what a press does.
  return (
    <Touchable aria-label={`${action.label}: ${value}`} onPress={action.onPress} style={styles.rowContainer}>
      {content}
    </Touchable>
  );
};

/**
 * The automatic left margin keeps the value at the right edge, also on a line of its own. The text
 * may shrink, which leaves room for the icon beside a long value.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    rowContainer: {
      minHeight: layoutMetrics.mainTarget,
      flexDirection: "row",
      // The value stands below a name that leaves it no room.
      flexWrap: "wrap",
      alignItems: "center",
      gap: 4,
      padding: 16,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
    },
    keyText: { flex: 1, minWidth: "auto", marginRight: 12 },
    value: { maxWidth: "100%", flexDirection: "row", alignItems: "center", gap: 4, marginLeft: "auto" },
    valueText: { flexShrink: 1, textAlign: "right", color: colors.textMuted },
  });
