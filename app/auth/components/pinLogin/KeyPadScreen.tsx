import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { type AppTheme, layoutMetrics, Text, Touchable, useDynamicStyleSheet } from "../../../components";

interface Props {
  readonly screenContent?: string;
  readonly isInvalid?: boolean;
  readonly invalidMessage?: string;
  readonly invalidInstruction?: string;
  /** A press anywhere on it while it shows that something is wrong. */
  readonly invalidPressAction?: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

/** Above the keys of a keypad: what was entered, or what is wrong with it. */
export const KeyPadScreen = ({
  screenContent,
  isInvalid = false,
  invalidMessage,
  invalidInstruction,
  invalidPressAction,
  style,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  if (!isInvalid)
    return (
      <View role="status" style={[styles.screen, style]}>
        {screenContent !== undefined && <Text variant="h4">{screenContent}</Text>}
      </View>
    );
  return (
    <Touchable onPress={invalidPressAction} style={[styles.screen, style]}>
      {invalidMessage !== undefined && (
        <Text role="alert" variant="h6" style={styles.message}>
          {invalidMessage}
        </Text>
      )}
      {invalidInstruction !== undefined && <Text>{invalidInstruction}</Text>}
    </Touchable>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    screen: {
      minHeight: 80,
      alignItems: "center",
      justifyContent: "center",
      padding: 16,
      borderWidth: 1,
      borderColor: colors.divider,
      borderTopLeftRadius: layoutMetrics.borderRadius.sm,
      borderTopRightRadius: layoutMetrics.borderRadius.sm,
    },
    message: { color: colors.error },
  });
