import { useState } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { t } from "../core/translator";
import { Icon, type IconName } from "./icon/Icon";
import { ResolveUriImage } from "./image/ResolveUriImage";
import { Text } from "./Text";
import { layoutMetrics, lightTheme, useAppTheme } from "./theme";
import { Touchable } from "./Touchable";

interface Props {
  readonly firstName?: string | null;
  readonly lastName?: string | null;
  /** A photo by its address, or by its path on the device. */
  readonly uri?: string | null;
  /** The diameter. */
  readonly size?: number;
  /** For a person without initials. */
  readonly icon?: IconName;
  readonly backgroundColor?: string;
  readonly textColor?: string;
  readonly onPress?: () => void;
  readonly disabled?: boolean;
  readonly containerStyle?: StyleProp<ViewStyle>;
  readonly accessibilityLabel?: string;
}

const FONT_SIZES: Readonly<Record<number, number>> = {
  20: 12,
  24: 12,
  32: 14,
  40: 16,
  48: 20,
  56: 24,
  64: 24,
  72: 24,
};

const getInitials = (firstName: string | null | undefined, lastName: string | null | undefined): string =>
  firstName && lastName
    ? [firstName, lastName]
        .map((name) => Array.from(name)[0])
        .join("")
        .toUpperCase()
        .trim()
    : "";

/** A person's photo; without one, or when it cannot be loaded, their initials or an icon. */
export const UserAvatar = ({
  firstName,
  lastName,
  uri,
  size = 40,
  icon = "account",
  backgroundColor,
  textColor = lightTheme.colors.white1,
  onPress,
  disabled,
  containerStyle,
  accessibilityLabel = t("User avatar"),
}: Props) => {
  const { dark, colors } = useAppTheme();
  /** A new photo is tried also when the old one couldn't be loaded. */
  const [failedUri, setFailedUri] = useState<string | null>(null);
  const initials = getInitials(firstName, lastName);
  const circle = { width: size, height: size, borderRadius: size };

  const getContent = () => {
    if (uri && uri !== failedUri)
      return (
        <ResolveUriImage uri={uri} resizeMode="contain" style={circle} onError={() => setFailedUri(uri)} />
      );
    // The step of grey that carries white letters.
    const fill = { backgroundColor: backgroundColor ?? (dark ? colors.gray400 : colors.gray600) };
    return (
      <View style={[styles.center, circle, fill]}>
        {initials ? (
          <Text
            allowFontScaling={false}
            style={{ color: textColor, fontSize: FONT_SIZES[size] ?? size / 2, lineHeight: size }}
          >
            {initials}
          </Text>
        ) : (
          <Icon name={icon} size={size * 0.6} color={textColor} />
        )}
      </View>
    );
  };

  if (!onPress)
    return (
      <View role="img" aria-label={accessibilityLabel} style={containerStyle}>
        {getContent()}
      </View>
    );
  return (
    <Touchable
      activeOpacity={0.9}
      aria-label={accessibilityLabel}
      disabled={disabled}
      onPress={onPress}
      style={[styles.target, styles.center, containerStyle]}
    >
      {getContent()}
    </Touchable>
  );
};

const styles = StyleSheet.create({
  target: { minWidth: layoutMetrics.touchTarget, minHeight: layoutMetrics.touchTarget },
  center: { alignItems: "center", justifyContent: "center" },
});
