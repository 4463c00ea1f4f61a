import type { ComponentProps } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Button } from "../Button";
import { takeFocus } from "../focus";
import { Icon, type IconName } from "../icon/Icon";
import { Spinner } from "../Spinner";
import { Text } from "../Text";
import { layoutMetrics, useAppTheme } from "../theme";
import { Touchable } from "../Touchable";

interface RowItemProps {
  readonly text?: string;
  readonly description?: string;
  readonly iconName?: IconName;
  readonly iconColor?: string;
  readonly onPress?: () => void;
  readonly disabled?: boolean;
  /** Shows an activity indicator in place of the icon. */
  readonly busy?: boolean;
  readonly accessibilityLabel?: string;
}

/** A row for one thing that can be done. Without a text it only takes room. */
export const RowItem = ({
  text,
  description,
  iconName,
  iconColor,
  onPress,
  disabled = false,
  busy = false,
  accessibilityLabel,
}: RowItemProps) => {
  const { colors } = useAppTheme();
  if (text === undefined) return <View style={styles.row} />;
  return (
    <Touchable
      aria-label={accessibilityLabel}
      aria-busy={busy}
      disabled={disabled}
      onPress={onPress}
      style={[styles.row, disabled && styles.disabled]}
    >
      {busy ? (
        <Spinner size={layoutMetrics.icon.med} color={colors.text} />
      ) : (
        iconName && <Icon name={iconName} color={iconColor} />
      )}
      <View style={styles.texts}>
        <Text>{text}</Text>
        {description !== undefined && (
          <Text variant="body2" style={{ color: colors.textMuted }}>
            {description}
          </Text>
        )}
      </View>
    </Touchable>
  );
};

interface ButtonRowProps {
  readonly buttonDefs: readonly ComponentProps<typeof Button>[];
}

/** Buttons of equal width. */
export const ButtonRow = ({ buttonDefs }: ButtonRowProps) => (
  <View style={styles.buttons}>
    {buttonDefs.map((definition, index) => (
      <Button key={index} {...definition} style={styles.button} />
    ))}
  </View>
);

interface ConfirmationDialogProps extends ButtonRowProps {
  readonly message: string;
  readonly style?: StyleProp<ViewStyle>;
}

export const ConfirmationDialog = ({ message, buttonDefs, style }: ConfirmationDialogProps) => (
  <View style={[styles.confirmation, style]}>
    <Text ref={takeFocus} variant="h6" style={styles.message}>
      {message}
    </Text>
    <ButtonRow buttonDefs={buttonDefs} />
  </View>
);

interface ActionProps {
  readonly icon: IconName;
  readonly title: string;
  readonly subtitle?: string;
}

/** The icon, title and subtitle that say what the sheet does. */
export const Action = ({ icon, title, subtitle }: ActionProps) => {
  const { colors } = useAppTheme();
  return (
    <View style={styles.row}>
      <View style={[styles.disc, { backgroundColor: colors.blue500 }]}>
        <Icon name={icon} size={layoutMetrics.icon.lg} color={colors.white1} />
      </View>
      <View style={styles.texts}>
        <Text variant="subtitle1">{title}</Text>
        {subtitle !== undefined && <Text variant="subtitle2">{subtitle}</Text>}
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  row: {
    width: "100%",
    minHeight: layoutMetrics.mainTarget,
    flexDirection: "row",
    alignItems: "center",
    gap: 16,
    paddingVertical: 8,
  },
  texts: { flex: 1, minWidth: 0 },
  disabled: { opacity: 0.25 },
  buttons: { alignSelf: "stretch", flexDirection: "row", flexWrap: "wrap", gap: 16 },
  button: { flex: 1 },
  confirmation: { gap: 24 },
  message: { textAlign: "center" },
  disc: { width: 54, height: 54, alignItems: "center", justifyContent: "center", borderRadius: 27 },
});
