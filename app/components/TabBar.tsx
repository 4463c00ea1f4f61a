import { StyleSheet, View } from "react-native";
import { Icon, type IconName } from "./icon/Icon";
import { Text } from "./Text";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "./theme";
import { Touchable } from "./Touchable";

interface Props<Key extends string> {
  readonly tabs: readonly { readonly key: Key; readonly title: string; readonly icon?: IconName }[];
  readonly selected: Key;
  readonly onSelect: (key: Key) => void;
}

/** The parts of a screen, of which one is shown below. */
export const TabBar = <Key extends string>({ tabs, selected, onSelect }: Props<Key>) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View role="tablist" style={styles.bar}>
      {tabs.map(({ key, title, icon }) => {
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
            <Text variant="subtitle2" numberOfLines={1} style={[styles.label, look]}>
              {title}
            </Text>
          </Touchable>
        );
      })}
    </View>
  );
};

/** Below the selected one. */
const LINE = 3;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    bar: { flexDirection: "row", borderBottomWidth: 1, borderColor: colors.divider },
    tab: {
      flex: 1,
      minHeight: layoutMetrics.touchTarget,
      alignItems: "center",
      justifyContent: "center",
      gap: 4,
      paddingTop: 8,
      paddingBottom: 8 + LINE,
    },
    selected: { paddingBottom: 8, borderBottomWidth: LINE, borderColor: colors.primary },
    label: { color: colors.textMuted },
    selectedLabel: { color: colors.primary },
  });
