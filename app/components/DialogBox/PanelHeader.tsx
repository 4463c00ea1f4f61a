import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Icon, type IconName } from "../icon/Icon";
import { DialogTitle } from "../portal/Layer";
import { useAppTheme } from "../theme";
import { CloseButton } from "./CloseButton";
import { PADDING_SIDES } from "./parts";

interface Props {
  readonly title: string;
  /** Without it there is no close button. */
  readonly onClosePress?: () => void;
  readonly icon?: IconName;
  readonly iconColor?: string;
  readonly textColor?: string;
  readonly style?: StyleProp<ViewStyle>;
}

/** The title of a panel in the middle of the screen. */
export const PanelHeader = ({ title, onClosePress, icon, iconColor, textColor, style }: Props) => {
  const { colors } = useAppTheme();
  const color = textColor ?? colors.text;
  return (
    <View style={[styles.header, style]}>
      {icon && <Icon name={icon} color={iconColor ?? color} />}
      <DialogTitle style={[styles.title, { color }]}>{title}</DialogTitle>
      {onClosePress && <CloseButton close={onClosePress} color={color} />}
    </View>
  );
};

const styles = StyleSheet.create({
  header: {
    minHeight: 56,
    flexDirection: "row",
    alignItems: "center",
    gap: 8,
    paddingTop: 12,
    paddingLeft: PADDING_SIDES,
    paddingRight: 12,
  },
  // The margin keeps a title of two lines off the edge. In a padding the third line, which is cut, would show.
  title: { flex: 1, marginVertical: 8 },
});
