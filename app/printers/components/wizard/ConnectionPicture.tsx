/*
 * Draws a decorative picture for the wizard's steps, either a waiting one with a spinner between
 * two devices or a finished one with a check mark. It is hidden from screen readers, so the title
 * of the step has to say the same in words.
 */
import { StyleSheet, View } from "react-native";
import { Icon, type IconName, useAppTheme, useDimensions } from "../../../components";
import { Spinner } from "../../../components/Spinner";

interface Props {
  /** The icon of the connection between them. */
  readonly way: IconName;
  readonly isConnected: boolean;
}

/** Draws this device and the printer, or only the printer once it is connected. */
export const ConnectionPicture = ({ way, isConnected }: Props) => {
  const { colors } = useAppTheme();
  const { orientation } = useDimensions();
  // The finished picture leaves way out, so the caller's value has no effect here.
  if (isConnected)
    return (
      <View aria-hidden style={styles.picture}>
        <Icon name="printer-pos" size={120} color={colors.textMuted} />
        <Icon name="check-circle" size={48} color={colors.green700} />
      </View>
    );
  // Views stack their children downwards by default; in landscape the row style places the three
  // parts side by side.
  return (
    <View aria-hidden style={[styles.picture, orientation === "landscape" && styles.row]}>
      <Icon name="tablet" size={96} color={colors.textMuted} />
      <View style={styles.way}>
        <Icon name={way} size={40} color={colors.primary} />
        <Spinner color={colors.primary} />
      </View>
      <Icon name="printer-pos" size={96} color={colors.textMuted} />
    </View>
  );
};

const styles = StyleSheet.create({
  picture: { flexGrow: 1, alignItems: "center", justifyContent: "center", gap: 24 },
  row: { flexDirection: "row" },
  way: { alignItems: "center", gap: 8 },
});
