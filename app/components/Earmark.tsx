import { StyleSheet, View } from "react-native";
import { Icon, type IconName } from "./icon/Icon";

interface Props {
  readonly backgroundColor: string;
  readonly iconColor: string;
  readonly iconName: IconName;
  /** What the mark means, if no text says so. */
  readonly accessibilityLabel?: string;
}

/** Marks the upper right corner of a card, which has to hide what goes beyond it. */
export const Earmark = ({ backgroundColor, iconColor, iconName, accessibilityLabel }: Props) => (
  <View testID="earmark-background" style={[styles.square, { backgroundColor }]}>
    <View testID="earmark-icon" style={styles.icon}>
      <Icon name={iconName} size={25} color={iconColor} accessibilityLabel={accessibilityLabel} />
    </View>
  </View>
);

const SIZE = 100;

const styles = StyleSheet.create({
  // A turned square around the card's corner, of which the card shows a triangle.
  square: {
    position: "absolute",
    top: -SIZE / 2,
    right: -SIZE / 2,
    width: SIZE,
    height: SIZE,
    alignItems: "center",
    justifyContent: "flex-end",
    paddingBottom: 7,
    pointerEvents: "none",
    transform: [{ rotate: "45deg" }],
  },
  icon: { transform: [{ rotate: "-45deg" }] },
});
