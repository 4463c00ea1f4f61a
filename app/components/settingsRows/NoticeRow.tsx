import { StyleSheet, View } from "react-native";
import { Icon, type IconName } from "../icon/Icon";
import { Text } from "../Text";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../theme";

interface Props {
  readonly icon: IconName;
  readonly text: string;
}

/** Stands above rows that cannot be used now, and says why. */
export const NoticeRow = ({ icon, text }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View role="note" style={styles.row}>
      <Icon name={icon} color={styles.text.color} />
      <Text variant="body2" style={styles.text}>
        {text}
      </Text>
    </View>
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
      borderBottomColor: colors.divider,
      backgroundColor: colors.gray100,
    },
    text: { flex: 1, color: colors.text },
  });
