import { StyleSheet, View } from "react-native";
import { Icon, useAppTheme } from "../../components";
import { getIconForReadingType } from "../alertIcons";

interface Props {
  readonly readingType: string | null | undefined;
  readonly alertType: string | null | undefined;
  readonly isGateway?: boolean;
  /** For an alert that is over. */
  readonly isMuted?: boolean;
  /** Leaves out the circle behind the icon. */
  readonly isBare?: boolean;
}

/** The icon of a rule or an alert, coloured by how urgent it is. */
export const AlertIcon = ({ readingType, alertType, isGateway, isMuted, isBare = false }: Props) => {
  const { colors } = useAppTheme();
  const { name, color, backgroundColor } = getIconForReadingType(readingType, alertType, isGateway, isMuted);
  return (
    <View style={[styles.circle, !isBare && { backgroundColor: colors[backgroundColor] }]}>
      <Icon name={name} size={24} color={colors[color]} />
    </View>
  );
};

const styles = StyleSheet.create({
  circle: { width: 40, height: 40, borderRadius: 20, alignItems: "center", justifyContent: "center" },
});
