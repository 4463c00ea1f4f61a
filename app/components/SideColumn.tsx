import { type ReactNode, useEffect, useRef } from "react";
import {
  FlatList,
  type FlatListProps,
  Pressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewInstance,
  type ViewStyle,
} from "react-native";
import { FAB } from "./FAB";
import { rescueFocus, takeLostFocus } from "./focus";
import type { IconName } from "./icon/Icon";
import { ListItem } from "./ListItem";
import { Heading } from "./Text";
import { type AppTheme, FOCUS_RING_INSIDE, useAppTheme, useDynamicStyleSheet } from "./theme";

// What the column at the side of every area with lists is made of.

/** The title of a part of a column, such as a day or a section. */
export const GroupHeader = ({ text }: { readonly text: string }) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View style={styles.groupHeader}>
      <Heading level={2} variant="subtitle2" style={styles.groupText}>
        {text}
      </Heading>
    </View>
  );
};

export const SideColumn = ({ children }: { readonly children: ReactNode }) => (
  <View style={useDynamicStyleSheet(sheet).column}>{children}</View>
);

/** Draws only the rows on screen and some beyond: there can be thousands. They stay in their order, for the keyboard too. */
export const ColumnRows = <Row,>(props: FlatListProps<Row>) => {
  // A row that goes, since it is done or deleted, takes the focus with it.
  useEffect(() => rescueFocus(), [props.data?.length]);
  return <FlatList initialNumToRender={12} windowSize={5} showsVerticalScrollIndicator={false} {...props} />;
};

interface ColumnRowProps {
  /** The row's name for screen readers. By default it is the row's texts. */
  readonly accessibilityLabel?: string;
  /** What the row stands for is open beside the column. */
  readonly isSelected: boolean;
  readonly onPress: () => void;
  readonly style: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

export const ColumnRow = ({ accessibilityLabel, isSelected, onPress, style, children }: ColumnRowProps) => {
  const { colors } = useAppTheme();
  const row = useRef<ViewInstance>(null);
  // The focus comes back to the row when what it has opened is left.
  useEffect(() => (isSelected ? () => takeLostFocus(row.current) : undefined), [isSelected]);
  return (
    <Pressable
      ref={row}
      role="button"
      aria-current={isSelected ? "page" : undefined}
      aria-label={accessibilityLabel}
      onPress={onPress}
      style={({ pressed }) => [
        layout.row,
        isSelected && { outlineColor: colors.white1 },
        style,
        pressed && layout.pressed,
      ]}
    >
      {children}
    </Pressable>
  );
};

/** The title of a section. Draws nothing without a text. */
export const SectionHeader = ({ text }: { readonly text?: string | null }) => {
  const { colors } = useAppTheme();
  if (!text) return null;
  return (
    <Heading level={2} variant="subtitle2" style={[layout.section, { color: colors.textMuted }]}>
      {text}
    </Heading>
  );
};

interface NavigationCategoryProps {
  readonly text: string;
  readonly onPress: () => void;
  readonly icon?: IconName;
  readonly selected?: boolean;
}

export const NavigationCategory = ({ text, icon, ...rest }: NavigationCategoryProps) => (
  <ListItem {...rest} title={text} left={icon} />
);

interface ColumnActionProps {
  readonly accessibilityLabel: string;
  readonly onPress: () => void;
}

/** The button that adds something to a column. It stands below the rows, where it covers none. */
export const ColumnAction = (props: ColumnActionProps) => (
  <View style={useDynamicStyleSheet(sheet).action}>
    <FAB {...props} icon="plus" />
  </View>
);

const layout = StyleSheet.create({
  section: { paddingHorizontal: 16, paddingTop: 16, paddingBottom: 8 },
  row: { gap: 4, paddingHorizontal: 16, paddingVertical: 12, ...FOCUS_RING_INSIDE },
  pressed: { opacity: 0.7 },
});

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    column: { flex: 1, backgroundColor: colors.surface },
    groupHeader: {
      minHeight: 33,
      justifyContent: "center",
      paddingHorizontal: 16,
      backgroundColor: colors.gray100,
    },
    groupText: { color: colors.textMuted },
    action: {
      alignItems: "flex-end",
      paddingVertical: 8,
      paddingHorizontal: 16,
      borderTopWidth: 1,
      borderTopColor: colors.divider,
    },
  });
