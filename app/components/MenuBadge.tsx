import { StyleSheet, View } from "react-native";
import { Text } from "./Text";
import { useAppTheme } from "./theme";

interface Props {
  readonly count: number;
  /** The phone's menu has it at the end of the row, the tablet's over the icon. */
  readonly isSmallDevice: boolean;
}

const MOST = 99;

export const MenuBadge = ({ count, isSmallDevice }: Props) => {
  const { colors } = useAppTheme();
  return (
    <View
      style={[
        styles.badge,
        { backgroundColor: colors.red500 },
        isSmallDevice ? styles.inRow : styles.overIcon,
      ]}
    >
      <Text variant="caption" aria-label={String(count)} style={[styles.count, { color: colors.white1 }]}>
        {count > MOST ? `${MOST}+` : count}
      </Text>
    </View>
  );
};

const styles = StyleSheet.create({
  badge: {
    minWidth: 22,
    height: 22,
    borderRadius: 11,
    paddingHorizontal: 5,
    alignItems: "center",
    justifyContent: "center",
  },
  inRow: { marginHorizontal: 8 },
  overIcon: { position: "absolute", top: 8, right: 8 },
  count: { fontWeight: "700" },
});
