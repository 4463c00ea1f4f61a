import { StyleSheet, View } from "react-native";
import { getIconForeground, Icon, type IconName } from "../../../components";

interface Props {
  readonly name: IconName;
  readonly backgroundColor: string;
  /** Needed where only the colour says something. */
  readonly accessibilityLabel?: string;
}

export const ICON_DISC_SIZE = 32;

/** An icon on a disc, which stands out from any colour behind it. */
export const IconDisc = ({ name, backgroundColor, accessibilityLabel }: Props) => (
  <View style={[styles.disc, { backgroundColor }]}>
    <Icon
      name={name}
      size={20}
      color={getIconForeground(backgroundColor)}
      accessibilityLabel={accessibilityLabel}
    />
  </View>
);

const styles = StyleSheet.create({
  disc: {
    width: ICON_DISC_SIZE,
    height: ICON_DISC_SIZE,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: ICON_DISC_SIZE / 2,
  },
});
