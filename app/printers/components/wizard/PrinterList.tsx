/*
 * Draws a titled group of choices that acts as a set of radio buttons, together with its rows.
 * Neither part keeps a selection: the caller passes isSelected to each row and changes it in
 * onPress. So it is up to the caller that no more than one row is selected.
 */
import type { ReactNode } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Icon,
  type IconName,
  Text,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../../components";
import { moveAmongRadios } from "../../../components/focus";
import { Spinner } from "../../../components/Spinner";

interface ListProps {
  readonly title: string;
  /** The search is still running. */
  readonly isLoading?: boolean;
  /** Says what is still missing when somebody wants to go on. */
  readonly hint?: string | null;
  readonly children: ReactNode;
}

/**
 * The hint has the role of an alert, so that screen readers can announce it when it appears after
 * a press elsewhere in the step.
 */
export const PrinterList = ({ title, isLoading = false, hint, children }: ListProps) => {
  const { colors } = useAppTheme();
  return (
    <View role="radiogroup" onKeyDown={moveAmongRadios} aria-label={title} style={styles.list}>
      <View style={styles.title}>
        {isLoading && <Spinner size={24} color={colors.primary} />}
        <Text variant="subtitle1">{title}</Text>
      </View>
      {hint && (
        <Text role="alert" variant="body2" style={{ color: colors.error }}>
          {hint}
        </Text>
      )}
      {children}
    </View>
  );
};

interface ItemProps {
  readonly title: string;
  readonly subtitle?: string;
  readonly iconName: IconName;
  readonly isSelected: boolean;
  readonly onPress: () => void;
}

export const PrinterListItem = ({ title, subtitle, iconName, isSelected, onPress }: ItemProps) => {
  const { colors } = useAppTheme();
  const rowStyles = useDynamicStyleSheet(sheet);
  return (
    <Pressable
      role="radio"
      aria-checked={isSelected}
      onPress={onPress}
      style={[rowStyles.row, isSelected && rowStyles.selected]}
    >
      <Icon name={iconName} />
      <View style={styles.texts}>
        <Text>{title}</Text>
        {subtitle && (
          <Text variant="body2" style={{ color: colors.textMuted }}>
            {subtitle}
          </Text>
        )}
      </View>
      <Icon
        name={isSelected ? "check-circle" : "circle-outline"}
        color={isSelected ? colors.green700 : colors.border}
      />
    </Pressable>
  );
};

/**
 * The title's minHeight of 32 leaves room for the spinner's 24, so the rows below don't move when
 * the spinner goes. minWidth 0 lets long texts shrink instead of pushing the last icon out of the
 * row.
 */
const styles = StyleSheet.create({
  list: { gap: 8 },
  title: { minHeight: 32, flexDirection: "row", alignItems: "center", gap: 8 },
  texts: { flex: 1, minWidth: 0 },
});

/**
 * The sum is 2 in both states: 1 + 1 for row, 0 + 2 for selected. The selected style comes later
 * in the array and so overrides row; change the two together.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: 56,
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      // Border and margin together always have the same width, so that nothing moves when a row is chosen.
      margin: 1,
      paddingHorizontal: 16,
      paddingVertical: 8,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: 8,
    },
    selected: { margin: 0, borderWidth: 2, borderColor: colors.primary },
  });
