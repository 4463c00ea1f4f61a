import { type StyleProp, Text, type TextStyle } from "react-native";
import { layoutMetrics, useAppTheme } from "../theme";
import glyphs from "./glyphs.json";

/** `scripts/addIcons.mjs` adds further ones. */
export type IconName = keyof typeof glyphs;

/** For names that come with data. */
export const checkIsIconName = (name: string | null | undefined): name is IconName =>
  Object.hasOwn(glyphs, name ?? "");

interface Props {
  readonly name: IconName;
  readonly size?: number;
  readonly color?: string;
  readonly style?: StyleProp<TextStyle>;
  /** For an icon that says something which stands nowhere else. */
  readonly accessibilityLabel?: string;
}

export const Icon = ({ name, size = layoutMetrics.icon.med, color, style, accessibilityLabel }: Props) => {
  const { colors } = useAppTheme();
  const box = { width: size, fontSize: size, lineHeight: size, color: color ?? colors.text };
  return (
    <Text
      role={accessibilityLabel ? "img" : undefined}
      aria-label={accessibilityLabel}
      aria-hidden={!accessibilityLabel}
      selectable={false}
      allowFontScaling={false}
      style={[FONT, box, style]}
    >
      {String.fromCodePoint(glyphs[name])}
    </Text>
  );
};

const FONT: TextStyle = { fontFamily: "MaterialDesignIcons", textAlign: "center" };
