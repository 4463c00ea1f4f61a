import type { ReactNode } from "react";
import { StyleSheet, type TextStyle, View } from "react-native";
import { t } from "../core/translator";
import { Button } from "./Button";
import { IconButton } from "./IconButton";
import { Text } from "./Text";
import { RAISED, type AppTheme, layoutMetrics, useDynamicStyleSheet } from "./theme";
import { motion } from "./theme/motion";

interface Props {
  readonly icon?: ReactNode;
  readonly text: string;
  readonly description?: string;
  readonly textAlign?: TextStyle["textAlign"];
  readonly actions?: readonly { readonly title: string; readonly onPress: () => void }[];
  /** Without it there is no control to close it. */
  readonly onDismiss?: () => void;
  /** Draws the notice in the colours of the screen, for a mere hint. */
  readonly light?: boolean;
  /** Draws a strip that takes room of its own, in place of a card above the screen. */
  readonly isStrip?: boolean;
}

/** The look of everything that the application says in passing. */
export const Notice = ({
  icon,
  text,
  description,
  textAlign,
  actions = [],
  onDismiss,
  light = false,
  isStrip = false,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const color = light ? styles.lightText : styles.text;
  const hasControls = actions.length > 0 || onDismiss !== undefined;
  return (
    <View style={[styles.bar, light && styles.lightBar, isStrip ? styles.strip : styles.passing]}>
      {icon}
      <View style={[styles.texts, !isStrip && styles.untouched]}>
        <Text style={[color, { textAlign }]}>{text}</Text>
        {description !== undefined && (
          <Text variant="body2" style={[color, { textAlign }]}>
            {description}
          </Text>
        )}
      </View>
      {hasControls && (
        <View style={styles.controls}>
          {actions.map(({ title, onPress }) => (
            <Button key={title} asLink aria-label={title} onPress={onPress}>
              <Text variant="button" style={light ? styles.lightAction : styles.action}>
                {title}
              </Text>
            </Button>
          ))}
          {onDismiss && (
            <IconButton
              iconName="close"
              size={layoutMetrics.icon.sm}
              color={color.color}
              accessibilityLabel={t("Dismiss")}
              onPress={onDismiss}
            />
          )}
        </View>
      )}
    </View>
  );
};

const sheet = ({ dark, colors }: AppTheme) =>
  StyleSheet.create({
    bar: {
      width: "100%",
      maxWidth: 560,
      minHeight: 56,
      flexDirection: "row",
      flexWrap: "wrap",
      alignItems: "center",
      alignContent: "center",
      columnGap: 12,
      paddingLeft: 16,
      paddingRight: 8,
      paddingVertical: 4,
      borderRadius: layoutMetrics.borderRadius.med,
      // Dark on every screen, so that a notice is never taken for a part of one.
      backgroundColor: dark ? colors.gray200 : colors.gray900,
      ...RAISED,
      boxShadow: "0 6px 20px #00000040",
      ...motion({
        animationKeyframes: {
          "0%": { opacity: 0, transform: [{ translateY: 16 }] },
          "100%": { opacity: 1, transform: [{ translateY: 0 }] },
        },
        animationDuration: "180ms",
        animationTimingFunction: "ease-out",
      }),
    },
    lightBar: { backgroundColor: colors.surface },
    // Touches go through a passing notice, apart from its controls, so that it keeps nobody from going on.
    passing: { pointerEvents: "box-none" },
    untouched: { pointerEvents: "none" },
    strip: { maxWidth: "100%", borderRadius: 0, boxShadow: "none" },
    texts: { flexGrow: 1, flexShrink: 1, flexBasis: 180, paddingVertical: 8, paddingRight: 8 },
    text: { color: colors.white1 },
    lightText: { color: colors.text },
    controls: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", marginLeft: "auto" },
    action: { color: dark ? colors.blue900 : colors.blue200 },
    lightAction: { color: colors.primary },
  });
