/*
 * Lays out a row with something at the left, a title with an optional description, and something
 * at the right. The same content goes into one of two frames: a plain view if there is no onPress,
 * or else a pressable that acts as a button or a checkbox. Which of these it is also decides
 * whether a chevron is added.
 */
import type { ReactNode } from "react";
import { Pressable, type PressableProps, StyleSheet, View } from "react-native";
import { Icon, type IconName } from "./icon/Icon";
import { Text } from "./Text";
import {
  type AppTheme,
  FOCUS_RING_INSIDE,
  HOLDABLE,
  layoutMetrics,
  useAppTheme,
  useDynamicStyleSheet,
} from "./theme";

interface Props extends Pick<
  PressableProps,
  "aria-checked" | "aria-expanded" | "disabled" | "onLongPress" | "onPress" | "testID"
> {
  readonly title: string;
  readonly description?: string | null;
  /** The most lines of the description; the rest is cut off. 0 shows all of it. */
  readonly descriptionNumberOfLines?: number;
  /** The name of an icon, or an element of one's own. */
  readonly left?: IconName | Exclude<ReactNode, string>;
  /** At the right end. If not given, a row that leads somewhere has a chevron there. */
  readonly right?: ReactNode;
  /**
   * Marks the row as the current one, by its background and, where it can be pressed, by
   * aria-current.
   */
  readonly selected?: boolean;
}

/** A row of a list, which puts a `Divider` between its rows. */
export const ListItem = ({
  title,
  description,
  descriptionNumberOfLines = 2,
  left,
  right,
  selected = false,
  disabled,
  onPress,
  ...rest
}: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  // What counts is that aria-checked is given at all, so an unchecked box with the value false is
  // still a checkbox.
  const isCheckbox = rest["aria-checked"] !== undefined;
  // Only an undefined right side brings the chevron: a row that should lead somewhere without one
  // passes null. A string at the left is taken as an icon name, and an empty description takes no
  // line.
  const content = (
    <>
      {typeof left === "string" ? <Icon name={left as IconName} color={colors.primary} /> : left}
      <View style={styles.texts}>
        <Text variant="subtitle1" numberOfLines={2}>
          {title}
        </Text>
        {description != null && description !== "" && (
          <Text variant="body2" numberOfLines={descriptionNumberOfLines} style={styles.description}>
            {description}
          </Text>
        )}
      </View>
      {right === undefined && onPress && !isCheckbox ? (
        <Icon name="chevron-right" color={colors.textMuted} />
      ) : (
        right
      )}
    </>
  );
  // Without onPress the row must not look or sound like a button, so it gets no role and no
  // pressed state.
  if (!onPress) return <View style={[styles.row, selected && styles.selected]}>{content}</View>;
  return (
    <Pressable
      {...rest}
      role={isCheckbox ? "checkbox" : "button"}
      aria-current={selected || undefined}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        rest.onLongPress && HOLDABLE,
        selected && styles.selected,
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      {content}
    </Pressable>
  );
};

/**
 * Later styles win in the row's list, so the pressed background covers the selected one. The
 * minWidth of 0 lets long texts shrink instead of pushing the right side out.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: layoutMetrics.sideDrawerRowHeight,
      flexDirection: "row",
      alignItems: "center",
      gap: 16,
      paddingHorizontal: 16,
      paddingVertical: 12,
      backgroundColor: colors.surface,
      ...FOCUS_RING_INSIDE,
    },
    selected: { backgroundColor: colors.blue50 },
    pressed: { backgroundColor: colors.gray100 },
    disabled: { opacity: 0.38 },
    texts: { flex: 1, minWidth: 0 },
    description: { color: colors.textMuted },
  });
