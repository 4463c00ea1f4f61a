import { Children, type ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useKeptFocus } from "./focus";
import { Icon, type IconName } from "./icon/Icon";
import { Spinner } from "./Spinner";
import { Text } from "./Text";
import { type AppTheme, layoutMetrics, useAppTheme } from "./theme";
import { Touchable, type TouchableProps } from "./Touchable";

interface Colors {
  /** The colour of the button's background. */
  readonly mainColor: keyof AppTheme["colors"];
  readonly detailColor: keyof AppTheme["colors"];
  /** The colour of label and outline, for buttons without a background. */
  readonly bareColor: keyof AppTheme["colors"];
}

/** The colours of each type of button. */
export const BUTTON_TYPES = {
  black: { mainColor: "text", detailColor: "background", bareColor: "text" },
  blue: { mainColor: "blue500", detailColor: "white1", bareColor: "primary" },
  green: { mainColor: "green700", detailColor: "textInverted", bareColor: "green700" },
  red: { mainColor: "red500", detailColor: "white1", bareColor: "error" },
  white: { mainColor: "white1", detailColor: "black2", bareColor: "white1" },
  gray: { mainColor: "gray200", detailColor: "text", bareColor: "textMuted" },
  blueLight: { mainColor: "blue50", detailColor: "blue700", bareColor: "primary" },
} as const satisfies Record<string, Colors>;

export type ButtonType = keyof typeof BUTTON_TYPES;

interface Props extends Omit<TouchableProps, "children" | "type"> {
  readonly type?: ButtonType;
  readonly asLink?: boolean;
  readonly outlined?: boolean;
  /** Busy. It can still be pressed unless it is `disabled` too. */
  readonly loading?: boolean;
  /** "large" for the main action of a screen. */
  readonly size?: "medium" | "large";
  readonly icon?: IconName;
  readonly children: ReactNode;
}

export const Button = ({
  type = "blue",
  asLink = false,
  outlined = false,
  loading = false,
  size = "medium",
  icon,
  disabled,
  style,
  children,
  ...rest
}: Props) => {
  const { colors } = useAppTheme();
  const { mainColor, detailColor, bareColor } = BUTTON_TYPES[type];
  const isFilled = !asLink && !outlined;
  const color = colors[isFilled ? detailColor : bareColor];
  const content = (
    <>
      {icon && <Icon name={icon} size={layoutMetrics.icon.sm} color={color} />}
      {Children.map(children, (child) =>
        typeof child === "string" ? (
          <Text variant="button" style={[styles.label, { color }]}>
            {child}
          </Text>
        ) : (
          child
        ),
      )}
    </>
  );
  return (
    <Touchable
      ref={useKeptFocus(disabled === true)}
      aria-label={typeof children === "string" ? children : undefined}
      aria-busy={loading}
      {...rest}
      disabled={disabled}
      style={[
        styles.frame,
        size === "large" && styles.large,
        asLink && styles.link,
        isFilled && { backgroundColor: colors[mainColor] },
        disabled && styles.disabled,
        outlined && { borderColor: color },
        style,
      ]}
    >
      {loading ? (
        <>
          {/* The hidden label of a busy button keeps its room, so that nothing around the button moves. */}
          <View aria-hidden style={styles.hidden}>
            {content}
          </View>
          <Spinner size="small" color={color} style={styles.spinner} />
        </>
      ) : (
        content
      )}
    </Touchable>
  );
};

const styles = StyleSheet.create({
  // As wide as its longest word at least. Where that has no room beside the icon, it stands below that.
  frame: {
    minWidth: "auto",
    minHeight: layoutMetrics.touchTarget,
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    alignContent: "center",
    justifyContent: "center",
    columnGap: 8,
    paddingVertical: 8,
    paddingHorizontal: 16,
    borderWidth: 2,
    borderColor: "transparent",
    borderRadius: layoutMetrics.borderRadius.sm,
  },
  large: {
    minHeight: layoutMetrics.mainTarget,
    paddingHorizontal: 24,
    borderRadius: layoutMetrics.borderRadius.med,
  },
  link: { minWidth: layoutMetrics.touchTarget, paddingHorizontal: 8 },
  disabled: { opacity: 0.38 },
  hidden: { flexDirection: "row", flexWrap: "wrap", justifyContent: "center", columnGap: 8, opacity: 0 },
  spinner: { position: "absolute" },
  label: { flexShrink: 1, minWidth: "auto", textAlign: "center" },
});
