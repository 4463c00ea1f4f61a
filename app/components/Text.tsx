import { StyleSheet, Text as NativeText, type TextProps as NativeTextProps } from "react-native";
import { type AppTheme, type TextVariant, typography, useDynamicStyleSheet } from "./theme";

interface TextProps extends NativeTextProps {
  readonly variant?: TextVariant;
}

export const Text = ({ variant = "body1", style, ...rest }: TextProps) => {
  const styles = useDynamicStyleSheet(sheet);
  return <NativeText {...rest} style={[typography[variant], styles.text, style]} />;
};

interface HeadingProps extends TextProps {
  /** 1 for the title of a screen or pop-up, 2 for the parts below it. */
  readonly level?: 1 | 2 | 3;
}

export const Heading = ({ level = 1, variant = "h5", ...rest }: HeadingProps) => (
  <Text {...rest} {...{ role: "heading", "aria-level": level }} variant={variant} />
);

const sheet = ({ colors }: AppTheme) => StyleSheet.create({ text: { color: colors.text } });
