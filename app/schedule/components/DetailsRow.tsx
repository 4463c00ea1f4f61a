import { StyleSheet, View } from "react-native";
import { Icon, type IconName, Text } from "../../components";

interface Props {
  readonly label: string;
  readonly value: string;
  /** Marks a figure that somebody should look at twice. */
  readonly iconName?: IconName;
  readonly iconColor?: string;
}

/** A number with the name of what it counts. */
export const DetailsRow = ({ label, value, iconName, iconColor }: Props) => (
  <View>
    <Text variant="body2">{label}</Text>
    <View style={styles.value}>
      {iconName && <Icon name={iconName} size={16} color={iconColor} />}
      <Text variant="subtitle1" style={styles.text}>
        {value}
      </Text>
    </View>
  </View>
);

const styles = StyleSheet.create({
  value: { flexDirection: "row", alignItems: "center", gap: 4 },
  text: { flexShrink: 1 },
});
