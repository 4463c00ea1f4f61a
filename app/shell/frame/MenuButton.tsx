import { StyleSheet } from "react-native";
import {
  FOCUS_RING_INSIDE,
  Icon,
  Touchable,
  layoutMetrics,
  useAppTheme,
  useDimensions,
} from "../../components";
import { t } from "../../core/translator";
import { getMenuBackground } from "./SideMenu";

interface Props {
  /** The side menu is open below the button, which then has the menu's colours. */
  readonly isOpen: boolean;
  readonly onPress: () => void;
}

export const MenuButton = ({ isOpen, onPress }: Props) => {
  const theme = useAppTheme();
  const { isMobile } = useDimensions();
  return (
    <Touchable
      aria-label={t("Main menu")}
      aria-expanded={isOpen}
      activeOpacity={0.9}
      onPress={onPress}
      style={[
        styles.button,
        isMobile && styles.small,
        isOpen && { backgroundColor: getMenuBackground(theme) },
      ]}
    >
      <Icon
        name="menu"
        size={isMobile ? layoutMetrics.icon.lg : layoutMetrics.icon.xlg}
        color={isOpen ? theme.colors.white1 : theme.colors.text}
      />
    </Touchable>
  );
};

const styles = StyleSheet.create({
  button: {
    width: layoutMetrics.sideMenuWidth,
    alignSelf: "stretch",
    // Covers the line below the bar, so that the button and the open menu are one surface.
    marginBottom: -1,
    alignItems: "center",
    justifyContent: "center",
    ...FOCUS_RING_INSIDE,
  },
  small: { width: 56 },
});
