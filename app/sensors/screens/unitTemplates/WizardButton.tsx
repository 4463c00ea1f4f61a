/*
 * Draws a pressable answer as a card or as a row, both built from the same label, arrow and
 * optional picture. The card puts the label above a foot with the arrow and picture; the row puts
 * them side by side.
 */
import { StyleSheet, View } from "react-native";
import {
  type AppTheme,
  checkIsIconName,
  Icon,
  RAISED_CONTROL,
  Text,
  Touchable,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../../components";

interface Props {
  readonly text: string;
  /** Named by the server, so this version may not have it. */
  readonly icon?: string | null;
  /** Draws a row in place of a card. */
  readonly horizontal?: boolean;
  readonly onPress: () => void;
}

/** One answer to the question where a sensor goes. */
export const WizardButton = ({ text, icon, horizontal = false, onPress }: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const arrow = <Icon name="chevron-right-circle" size={20} color={colors.green700} />;
  // An unknown name such as "no-such-icon" fails the check and draws no picture, so the answer
  // stays usable. The check also narrows the server's string to a name that Icon accepts.
  const picture = icon && checkIsIconName(icon) && <Icon name={icon} size={38} color={colors.primary} />;
  const label = (
    <Text variant="subtitle1" numberOfLines={2} style={styles.label}>
      {text}
    </Text>
  );
  return (
    <Touchable
      aria-label={text}
      onPress={onPress}
      style={[styles.button, horizontal ? styles.row : styles.card]}
    >
      {horizontal ? (
        <>
          {picture}
          {label}
          {arrow}
        </>
      ) : (
        <>
          {label}
          <View style={styles.foot}>
            {arrow}
            {picture}
          </View>
        </>
      )}
    </Touchable>
  );
};

/**
 * The label grows to push the arrow to the far end of a row, and shrinks so that a long text wraps
 * within its two lines instead of pushing the arrow out.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    button: { borderRadius: 12, backgroundColor: colors.surface, ...RAISED_CONTROL },
    card: { width: 148, minHeight: 114, padding: 12, justifyContent: "space-between" },
    row: { flexDirection: "row", alignItems: "center", gap: 12, minHeight: 56, paddingHorizontal: 16 },
    label: { flexShrink: 1, flexGrow: 1 },
    foot: { flexDirection: "row", alignItems: "center", justifyContent: "space-between" },
  });
