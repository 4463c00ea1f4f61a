import { StyleSheet, View } from "react-native";
import { Icon, type IconName, useAppTheme } from "../../components";

interface Props {
  readonly iconName: IconName;
}

/** The icon of a card, which shows at a glance what the card leads to. */
export const IconCircle = ({ iconName }: Props) => {
  const { colors } = useAppTheme();
  return (
    <View aria-hidden style={[styles.circle, { backgroundColor: colors.blue100 }]}>
      <Icon name={iconName} color={colors.primary} />
    </View>
  );
};

const styles = StyleSheet.create({
  circle: { width: 40, height: 40, alignItems: "center", justifyContent: "center", borderRadius: 20 },
});
