/*
 * Draws one check as a row: a loader while the value is undefined, then an icon for passed or
 * failed. The row compares the value with the expected one itself, so the caller passes both and
 * no verdict.
 */
import { StyleSheet, View } from "react-native";
import { FOCUS_RING_INSIDE, Icon, Loader, Text, Touchable, useAppTheme } from "../../../components";
import { FAILED } from "./runChecks";

interface Props {
  readonly text: string;
  /** Undefined until the check has ended. */
  readonly value: number | boolean | typeof FAILED | undefined;
  /**
   * Has to be of the same kind as the value, since 0 and false are not equal here.
   */
  readonly expected: number | boolean;
  readonly onPress?: () => void;
}

/** A check with its result. */
export const CheckRow = ({ text, value, expected, onPress }: Props) => {
  const { colors } = useAppTheme();
  // With 0 expected, a value of 3 fails. This is also false while the value is undefined, but then
  // the loader is drawn and it isn't used.
  const isFine = value === expected;
  const content = (
    <>
      <View style={styles.texts}>
        <Text>{text}</Text>
        {value === FAILED && (
          <Text variant="caption" style={{ color: colors.error }}>
            This check could not be made. The log has the reason.
          </Text>
        )}
      </View>
      {value === undefined ? (
        <Loader size="small" containerStyle={styles.waiting} />
      ) : (
        <View role="img" aria-label={isFine ? "Passed" : "Failed"}>
          <Icon
            name={isFine ? "check-circle" : "close-circle"}
            size={24}
            color={isFine ? colors.green700 : colors.error}
          />
        </View>
      )}
    </>
  );
  // Without onPress the row is a plain view, so that it doesn't offer itself for pressing.
  return onPress ? (
    <Touchable onPress={onPress} style={[styles.row, FOCUS_RING_INSIDE]}>
      {content}
    </Touchable>
  ) : (
    <View style={styles.row}>{content}</View>
  );
};

/**
 * The loader may not grow, which leaves the free width to the texts.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: 16, minHeight: 48, padding: 16 },
  texts: { flex: 1, gap: 4 },
  waiting: { flexGrow: 0 },
});
