import { type StyleProp, type TextStyle, View } from "react-native";
import { t } from "../core/translator";
import { Icon } from "./icon/Icon";
import { IconButton } from "./IconButton";
import { useAppTheme } from "./theme";
import { motion } from "./theme/motion";

interface Props {
  readonly onRefreshPress: () => void;
  /** While it is true, the icon turns and the button can't be pressed. */
  readonly isRefreshing: boolean;
  readonly iconStyle?: StyleProp<TextStyle>;
  readonly iconSize?: number;
}

export const AnimatableRefreshButton = ({
  onRefreshPress,
  isRefreshing,
  iconStyle,
  iconSize = 30,
}: Props) => {
  const { colors } = useAppTheme();
  return (
    <IconButton
      accessibilityLabel={t("Refresh")}
      disabled={isRefreshing}
      onPress={onRefreshPress}
      icon={
        <View style={isRefreshing && TURNING}>
          <Icon
            name="sync"
            size={iconSize}
            color={isRefreshing ? colors.textMuted : colors.text}
            style={iconStyle}
          />
        </View>
      }
    />
  );
};

const TURNING = motion({
  animationKeyframes: {
    from: { transform: [{ rotate: "0deg" }] },
    to: { transform: [{ rotate: "-360deg" }] },
  },
  animationDuration: "1000ms",
  animationIterationCount: "infinite",
});
