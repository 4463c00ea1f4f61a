/*
 * Draws a button with a full tray and no number for a count of zero, and otherwise a tray with the
 * number on it. The count is also part of the accessible name, so screen readers hear it.
 */
import type { ComponentProps } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, IconButton, Text, useAppTheme } from "../../../components";
import { ICON_BUTTON_SIZE } from "../../../components/barMetrics";
import { t } from "../../../core/translator";

/**
 * Both handlers go on to `IconButton` unchanged, whichever icon is drawn.
 */
interface Props extends Pick<ComponentProps<typeof IconButton>, "onPress" | "onLongPress"> {
  readonly accessibilityLabel: string;
  /** How many things wait in the tray. */
  readonly count: number;
}

const MOST_SHOWN = 9;

/** A tray with the number of things in it. */
export const StackIcon = ({ accessibilityLabel, count, ...rest }: Props) => {
  const { colors } = useAppTheme();
  if (count === 0)
    return <IconButton {...rest} iconName="tray-full" accessibilityLabel={accessibilityLabel} />;
  // Keeps the text narrow enough for the icon: 9 stays "9", while 10 and 250 both become "9+". The
  // accessible name uses the same short text.
  const text = count > MOST_SHOWN ? `${MOST_SHOWN}+` : String(count);
  return (
    <IconButton
      {...rest}
      accessibilityLabel={`${accessibilityLabel}: ${t("%{count} pending", { count: text })}`}
      icon={
        <View>
          <Icon name="tray" size={ICON_BUTTON_SIZE} color={colors.text} />
          <Text variant="caption" numberOfLines={1} style={styles.count}>
            {text}
          </Text>
        </View>
      }
    />
  );
};

/**
 * Lies over the icon from its left to its right edge, which centres the number without making the
 * button larger.
 */
const styles = StyleSheet.create({
  count: { position: "absolute", left: 0, right: 0, top: 0, textAlign: "center", fontWeight: 700 },
});
