import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { t } from "../../core/translator";
import { Icon, type IconName } from "../icon/Icon";
import { Text } from "../Text";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../theme";
import { Touchable } from "../Touchable";
import { DEFAULT_MARGIN, FloatingButton } from "./FloatingButton";

interface Action {
  readonly icon: IconName;
  readonly label: string;
  /** The icon's colour. */
  readonly color?: string;
  readonly onPress: () => void;
}

interface Props {
  readonly open: boolean;
  /** The group asks to be opened or closed; its owner does it. */
  readonly onStateChange: (state: { readonly open: boolean }) => void;
  readonly actions: readonly Action[];
  /** The icon of the button that opens and closes the group. */
  readonly icon: IconName;
  readonly color?: string;
  readonly fabStyle?: StyleProp<ViewStyle>;
  readonly accessibilityLabel?: string;
}

/** A floating button in the corner of a screen, above which its actions stand while it is open. */
export const FloatingButtonGroup = ({
  open,
  onStateChange,
  actions,
  icon,
  color,
  fabStyle,
  accessibilityLabel = open ? t("Close menu") : t("Open menu"),
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const close = () => onStateChange({ open: false });
  return (
    <View
      onKeyDown={({ nativeEvent }) => {
        if (open && nativeEvent.key === "Escape") close();
      }}
      style={layout.place}
    >
      {open && <Pressable aria-hidden tabIndex={-1} onPress={close} style={styles.backdrop} />}
      <View style={layout.column}>
        {open &&
          actions.map((action, index) => (
            <Touchable
              key={index}
              aria-label={action.label}
              onPress={() => {
                close();
                action.onPress();
              }}
              style={layout.action}
            >
              <Text variant="subtitle1" style={styles.label}>
                {action.label}
              </Text>
              <View style={styles.icon}>
                <Icon name={action.icon} color={action.color} />
              </View>
            </Touchable>
          ))}
        <FloatingButton
          icon={icon}
          color={color}
          accessibilityLabel={accessibilityLabel}
          aria-expanded={open}
          onPress={() => onStateChange({ open: !open })}
          style={fabStyle}
        />
      </View>
    </View>
  );
};

const layout = StyleSheet.create({
  place: { position: "absolute", inset: 0, justifyContent: "flex-end", pointerEvents: "box-none" },
  column: { alignItems: "flex-end", gap: 12, padding: DEFAULT_MARGIN, pointerEvents: "box-none" },
  action: {
    minHeight: layoutMetrics.touchTarget,
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    paddingRight: 4,
  },
});

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    backdrop: { position: "absolute", inset: 0, backgroundColor: colors.backdrop },
    label: {
      paddingHorizontal: 12,
      paddingVertical: 6,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.surface,
    },
    icon: {
      width: 48,
      height: 48,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 24,
      backgroundColor: colors.surface,
    },
  });
