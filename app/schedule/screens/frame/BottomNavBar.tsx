/*
 * Draws the bar of tabs at the bottom and marks the one whose route the current path begins with.
 * BottomNavBar compares the path with each button's route and passes the result on to BarButton,
 * which picks icon, colour and spoken label from it. The bar keeps no state of its own; pressing a
 * tab just calls the handler it was given.
 */
import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  FOCUS_RING_INSIDE,
  Icon,
  type IconName,
  Text,
  Touchable,
  typography,
  useAppTheme,
  useDimensions,
  useDynamicStyleSheet,
} from "../../../components";
import { t } from "../../../core/translator";
import { SafeArea } from "../../../platform/safeArea";

export interface NavButton {
  readonly label: string;
  readonly icon: IconName;
  /**
   * Falls back to `icon`, and then colour alone marks the selected tab.
   */
  readonly selectedIcon?: IconName;
  /**
   * Also the React key, so it must be unique within the bar. It needs a leading slash and a single
   * segment, or it never matches a path.
   */
  readonly route: string;
  readonly onPress: () => void;
  /** Marks the tab, since requests wait there. */
  readonly hasDot?: boolean;
}

/** Whether the path begins with the route. */
export const doesBasePathMatch = (path = "", route = ""): boolean => `/${path.split("/")[1] ?? ""}` === route;

interface Props {
  readonly buttons: readonly NavButton[];
  readonly path: string;
}

export const BottomNavBar = ({ buttons, path }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <SafeArea role="navigation" testID="bottom-nav-bar" style={styles.bar}>
      {buttons.map((button) => (
        <BarButton key={button.route} {...button} isSelected={doesBasePathMatch(path, button.route)} />
      ))}
    </SafeArea>
  );
};

interface BarButtonProps extends NavButton {
  readonly isSelected: boolean;
}

const BarButton = ({ label, icon, selectedIcon = icon, onPress, hasDot, isSelected }: BarButtonProps) => {
  const styles = useDynamicStyleSheet(sheet);
  const { colors } = useAppTheme();
  const { isMobile } = useDimensions();
  const color = isSelected ? colors.primary : colors.textMuted;
  // The label replaces the visible text for screen readers, so it has to say what the dot shows.
  // The colour comes last in the text's styles and therefore wins over the variant's.
  return (
    <Touchable
      role="link"
      aria-label={
        hasDot
          ? t("Navigate to %{label}, where requests wait", { label })
          : t("Navigate to %{label}", { label })
      }
      aria-current={isSelected ? "page" : undefined}
      onPress={onPress}
      style={styles.button}
    >
      <View>
        <Icon name={isSelected ? selectedIcon : icon} size={24} color={color} />
        {hasDot && <View style={styles.dot} />}
      </View>
      <Text variant="caption" style={[styles.label, isMobile && styles.smallLabel, { color }]}>
        {label}
      </Text>
    </Touchable>
  );
};

/**
 * The sizes for mobile are caps, not fixed values: a caption of 12 stays 12, one of 20 becomes 16.
 * The dot is absolute, so it doesn't shift the icon, and its border in the bar's colour sets it
 * off from the icon.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    bar: {
      flexDirection: "row",
      flexWrap: "wrap",
      borderTopWidth: 1,
      borderColor: colors.divider,
      backgroundColor: colors.surface,
    },
    button: {
      flex: 1,
      // At least as wide as its longest word. A button without room comes into a second row.
      minWidth: "auto",
      minHeight: 56,
      paddingHorizontal: 3,
      alignItems: "center",
      justifyContent: "center",
      gap: 2,
      ...FOCUS_RING_INSIDE,
    },
    label: { textAlign: "center" },
    // The largest with which the four labels stand side by side on most phones, in every language.
    smallLabel: {
      fontSize: Math.min(typography.caption.fontSize, 16),
      lineHeight: Math.min(typography.caption.lineHeight, 20),
    },
    dot: {
      position: "absolute",
      top: -1,
      right: -3,
      width: 10,
      height: 10,
      borderWidth: 1,
      borderColor: colors.surface,
      borderRadius: 5,
      backgroundColor: colors.red500,
    },
  });
