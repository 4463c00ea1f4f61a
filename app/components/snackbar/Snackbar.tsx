import { StyleSheet, View } from "react-native";
import { Icon, type IconName } from "../icon/Icon";
import { Text } from "../Text";
import { RAISED_CONTROL, type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../theme";
import { Touchable } from "../Touchable";

interface Props {
  readonly title: string;
  readonly subtitle?: string;
  readonly icon?: IconName;
  readonly iconColor?: string;
  readonly titleColor?: string;
  readonly backgroundColor?: string;
  /** What a press does, in a word. */
  readonly actionText?: string;
  readonly onPress?: () => void;
  readonly fixedWidth?: number;
  /** Leaves more room for what lies below it. */
  readonly dense?: boolean;
}

/** A bar with a message that a screen places itself. What passes by itself goes through `SnackbarManager`. */
export const Snackbar = ({
  title,
  subtitle,
  icon,
  iconColor,
  titleColor,
  backgroundColor,
  actionText,
  onPress,
  fixedWidth,
  dense = false,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const bar = [
    styles.bar,
    dense && styles.dense,
    fixedWidth !== undefined && { width: fixedWidth },
    backgroundColor !== undefined && { backgroundColor },
  ];
  const content = (
    <>
      {icon && <Icon name={icon} size={layoutMetrics.icon.sm} color={iconColor ?? styles.title.color} />}
      <View style={styles.texts}>
        <Text variant="subtitle1" style={[styles.title, titleColor !== undefined && { color: titleColor }]}>
          {title}
        </Text>
        {subtitle !== undefined && (
          <Text variant="subtitle2" style={styles.subtitle}>
            {subtitle}
          </Text>
        )}
      </View>
      {actionText !== undefined && (
        <Text variant="button" style={styles.action}>
          {actionText}
        </Text>
      )}
    </>
  );
  return (
    <View style={styles.row}>
      {onPress ? (
        <Touchable activeOpacity={0.9} onPress={onPress} style={bar}>
          {content}
        </Touchable>
      ) : (
        <View style={bar}>{content}</View>
      )}
    </View>
  );
};

const { padding, borderRadius, touchTarget } = layoutMetrics;

const sheet = ({ dark, colors }: AppTheme) =>
  StyleSheet.create({
    row: { flexDirection: "row" },
    bar: {
      minHeight: touchTarget,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "space-between",
      gap: padding.lg,
      padding: padding.xlg,
      borderRadius: borderRadius.mini * 2,
      backgroundColor: dark ? colors.gray200 : colors.gray900,
      ...RAISED_CONTROL,
      boxShadow: "0 3px 10px #00000040",
    },
    dense: { gap: padding.med, paddingVertical: padding.sm, paddingHorizontal: padding.med },
    texts: { flexGrow: 1, flexShrink: 1 },
    title: { color: colors.white1 },
    subtitle: { color: colors.white4 },
    action: { paddingLeft: padding.mini, color: dark ? colors.blue900 : colors.blue300 },
  });
