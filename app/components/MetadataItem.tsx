import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, type IconName } from "./icon/Icon";
import { Text } from "./Text";
import { type AppTheme, FOCUS_RING_INSIDE, layoutMetrics, useAppTheme, useDynamicStyleSheet } from "./theme";
import { Touchable } from "./Touchable";

interface Props {
  readonly icon: IconName;
  readonly headline?: string;
  readonly value: string;
  readonly onPress?: () => void;
}

/** One fact about a list. A press says more about it. */
export const MetadataItem = ({ icon, headline, value, onPress }: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const content = (
    <>
      <Icon name={icon} color={colors.textMuted} />
      <View style={layout.texts}>
        {headline !== undefined && (
          <Text variant="caption" numberOfLines={1} style={{ color: colors.textMuted }}>
            {headline}
          </Text>
        )}
        {/* Never cut: without its last word, a time that has passed reads like one to come. */}
        <Text variant="subtitle2">{value}</Text>
      </View>
    </>
  );
  if (!onPress) return <View style={styles.cell}>{content}</View>;
  return (
    <Touchable aria-label={`${headline}: ${value}`} onPress={onPress} style={styles.cell}>
      {content}
    </Touchable>
  );
};

/** Cells of equal width, at most three side by side. */
export const MetadataGrid = ({ children }: { readonly children: ReactNode }) => {
  const styles = useDynamicStyleSheet(sheet);
  return <View style={styles.grid}>{children}</View>;
};

const layout = StyleSheet.create({ texts: { flex: 1, minWidth: 0 } });

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    // The colour of the lines shows through the gaps.
    grid: {
      flexDirection: "row",
      flexWrap: "wrap",
      gap: 1,
      borderBottomWidth: 1,
      borderColor: colors.divider,
      backgroundColor: colors.divider,
    },
    cell: {
      flexGrow: 1,
      flexBasis: "30%",
      // Keeps the cell at least as wide as its longest word.
      minWidth: "auto",
      minHeight: layoutMetrics.mainTarget,
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
      paddingLeft: 16,
      paddingRight: 4,
      paddingVertical: 8,
      backgroundColor: colors.background,
      ...FOCUS_RING_INSIDE,
    },
  });
