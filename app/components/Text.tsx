import { type Ref, useEffect, useRef } from "react";
import {
  StyleSheet,
  Text as NativeText,
  type TextInstance,
  type TextProps as NativeTextProps,
} from "react-native";
import { takeFocus, takeLostFocus } from "./focus";
import { type AppTheme, type TextVariant, typography, useDynamicStyleSheet } from "./theme";

interface TextProps extends NativeTextProps {
  readonly ref?: Ref<TextInstance>;
  readonly variant?: TextVariant;
}

export const Text = ({ variant = "body1", style, ...rest }: TextProps) => {
  const styles = useDynamicStyleSheet(sheet);
  return <NativeText {...rest} style={[typography[variant], styles.text, style]} />;
};

/** A text for screen readers alone. It is drawn, though nobody sees it, since they leave out what isn't drawn. */
export const HeardText = (props: Omit<TextProps, "style">) => <Text {...props} style={HEARD} />;

interface HeadingProps extends TextProps {
  /** 1 for the title of a screen or pop-up, 2 for the parts below it. */
  readonly level?: 1 | 2 | 3;
  /** Gives the title the focus, for something that opens beside the control that was pressed. */
  readonly takesFocus?: boolean;
}

/** A title of level 1 takes the focus when the control that had it is gone: a screen reader then says where people are. */
export const Heading = ({ level = 1, takesFocus = false, variant = "h5", ...rest }: HeadingProps) => {
  const text = useRef<TextInstance>(null);
  useEffect(() => {
    if (takesFocus) takeFocus(text.current);
    else if (level === 1) takeLostFocus(text.current);
  }, [level, takesFocus]);
  return <Text ref={text} {...rest} {...{ role: "heading", "aria-level": level }} variant={variant} />;
};

const HEARD = { position: "absolute", width: 1, height: 1, overflow: "hidden", opacity: 0 } as const;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    // Arabic is aligned to the left too, beside what it belongs to: screens go from left to right.
    text: { color: colors.text, textAlign: "left" },
  });
