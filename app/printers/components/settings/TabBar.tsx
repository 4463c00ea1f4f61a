import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  Icon,
  type IconName,
  Text,
  Touchable,
  useDynamicStyleSheet,
} from "../../../components";
import { t } from "../../../core/translator";
import { useHistory } from "../../../router";
import { getTabPath, type Tab, TABS } from "./paths";

const ICONS: Readonly<Record<Tab, IconName>> = {
  status: "printer-pos",
  connection: "wifi",
  labels: "label-outline",
  advanced: "cog-outline",
};

const getTitles = (): Readonly<Record<Tab, string>> => ({
  status: t("Status"),
  connection: t("Connection"),
  labels: t("Labels"),
  advanced: t("Advanced"),
});

/** What can be seen of one printer. */
export const TabBar = ({ printerId, tab }: { readonly printerId: string; readonly tab: Tab }) => {
  const history = useHistory();
  const styles = useDynamicStyleSheet(sheet);
  const titles = getTitles();
  return (
    <View role="tablist" style={styles.bar}>
      {TABS.map((name) => {
        const isSelected = name === tab;
        const look = isSelected && styles.selectedLabel;
        return (
          <Touchable
            key={name}
            role="tab"
            aria-selected={isSelected}
            onPress={() => !isSelected && history.push(getTabPath(printerId, name))}
            style={[styles.tab, isSelected && styles.selected]}
          >
            <Icon name={ICONS[name]} style={[styles.label, look]} />
            <Text variant="subtitle2" numberOfLines={1} style={[styles.label, look]}>
              {titles[name]}
            </Text>
          </Touchable>
        );
      })}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    bar: { flexDirection: "row", borderBottomWidth: 1, borderColor: colors.divider },
    tab: {
      flex: 1,
      alignItems: "center",
      gap: 4,
      paddingVertical: 8,
      borderBottomWidth: 3,
      borderColor: "transparent",
    },
    selected: { borderColor: colors.primary },
    label: { color: colors.textMuted },
    selectedLabel: { color: colors.primary },
  });
