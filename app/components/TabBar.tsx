import { StyleSheet, View } from "react-native";
import { Icon, type IconName } from "./icon/Icon";
import { Text } from "./Text";
import { type AppTheme, layoutMetrics, useAppTheme, useDynamicStyleSheet } from "./theme";
import { Touchable } from "./Touchable";

interface Tab<Key extends string> {
  readonly key: Key;
  readonly title: string;
  readonly icon?: IconName;
  /** Marks a tab with something new, and says what. */
  readonly news?: string;
}

interface Props<Key extends string> {
  readonly tabs: readonly Tab<Key>[];
  readonly selected: Key;
  readonly onSelect: (key: Key) => void;
}

/** Tabs for the parts of a screen, of which one is shown below them. */
export const TabBar = <Key extends string>({ tabs, selected, onSelect }: Props<Key>) => {
  const styles = useDynamicStyleSheet(sheet);
  const { colors } = useAppTheme();
  return (
    <View role="tablist" style={styles.bar}>
      {tabs.map(({ key, title, icon, news }) => {
        const isSelected = key === selected;
        const look = isSelected && styles.selectedLabel;
        return (
          <Touchable
            key={key}
            role="tab"
            aria-selected={isSelected}
            onPress={() => !isSelected && onSelect(key)}
            style={[styles.tab, isSelected && styles.selected]}
          >
            {icon && <Icon name={icon} style={[styles.label, look]} />}
            <View style={styles.title}>
              <Text variant="subtitle2" numberOfLines={1} style={[styles.label, look]}>
                {title}
              </Text>
              {news && (
                <Icon name="circle-medium" size={20} color={colors.red500} accessibilityLabel={news} />
              )}
            </View>
          </Touchable>
        );
      })}
    </View>
  );
};

/** The height of the line below the selected tab. */
const LINE = 3;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    bar: { flexDirection: "row", borderBottomWidth: 1, borderColor: colors.divider },
    tab: {
      // Longer names get more of the bar, which on a phone is narrow.
      flexGrow: 1,
      flexShrink: 1,
      minHeight: layoutMetrics.touchTarget,
      alignItems: "center",
      justifyContent: "center",
      gap: 4,
      paddingTop: 8,
      paddingBottom: 8 + LINE,
    },
    selected: { paddingBottom: 8, borderBottomWidth: LINE, borderColor: colors.primary },
    title: { flexDirection: "row", alignItems: "center", maxWidth: "100%" },
    label: { color: colors.textMuted },
    selectedLabel: { color: colors.primary },
  });
