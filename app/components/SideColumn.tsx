import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { FAB } from "./FAB";
import type { IconName } from "./icon/Icon";
import { ListItem } from "./ListItem";
import { Heading } from "./Text";
import { type AppTheme, useAppTheme, useDynamicStyleSheet } from "./theme";

// What the column at the side of every area with lists is made of.

/** What stands above a part of a column, of a day or a section. */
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

/** Nothing at all without a text. */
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

/** Adds to a column. It ends the column, below its rows, where it covers none. */
export const ColumnAction = (props: ColumnActionProps) => (
  <View style={useDynamicStyleSheet(sheet).action}>
    <FAB {...props} icon="plus" />
  </View>
);

const layout = StyleSheet.create({ section: { paddingHorizontal: 16, paddingTop: 16, paddingBottom: 8 } });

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
