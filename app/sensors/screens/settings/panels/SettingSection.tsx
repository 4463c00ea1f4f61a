/*
 * Draws a single setting as a row, with its label above its value. The content is built once and
 * then wrapped in a plain view or, when there is a press handler, in a button. The component keeps
 * no state: what is saved or blocked comes in through the props, and the colours come from the
 * theme.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { type AppTheme, Icon, Loader, Text, useAppTheme, useDynamicStyleSheet } from "../../../../components";
import { FOCUS_RING_INSIDE, layoutMetrics } from "../../../../components/theme";

interface Props {
  readonly label: string;
  readonly value: string;
  /** Without it the row only shows its value. */
  readonly onPress?: () => void;
  /**
   * Adds the loader and marks a pressable row as busy. It doesn't block presses; only isDisabled
   * does.
   */
  readonly isSaving?: boolean;
  /**
   * Greys both texts, hides the chevron and stops presses. On a row without a handler only the
   * grey is left to see.
   */
  readonly isDisabled?: boolean;
}

/** Milliseconds before a save shows a sign, which quick ones don't need. */
const PATIENCE = 1000;

/** The row of one setting. A press opens its options. */
export const SettingSection = ({ label, value, onPress, isSaving = false, isDisabled = false }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const { colors } = useAppTheme();
  const content = (
    <>
      <View style={styles.texts}>
        <Text variant="caption" style={[styles.label, isDisabled && styles.disabled]}>
          {label}
        </Text>
        <Text variant="subtitle1" style={isDisabled && styles.disabled}>
          {value}
        </Text>
      </View>
      {isSaving && <Loader delay={PATIENCE} size="small" containerStyle={styles.loader} />}
      {onPress && !isDisabled && <Icon name="chevron-right" color={colors.textMuted} />}
    </>
  );
  // A row that does nothing must not be announced as a button, so it gets no role and no pressed
  // style.
  if (!onPress) return <View style={styles.row}>{content}</View>;
  return (
    <Pressable
      role="button"
      aria-label={`${label}: ${value}`}
      aria-busy={isSaving}
      disabled={isDisabled}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      {content}
    </Pressable>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      paddingHorizontal: 16,
      paddingVertical: 12,
      borderBottomWidth: 1,
      borderColor: colors.divider,
      ...FOCUS_RING_INSIDE,
    },
    pressed: { backgroundColor: colors.gray100 },
    texts: { flex: 1, minWidth: 0 },
    label: { color: colors.textMuted },
    disabled: { color: colors.disabled },
    loader: { flexGrow: 0 },
  });
