import { StyleSheet, View } from "react-native";
import { type AppTheme, layoutMetrics, Text, Touchable, useDynamicStyleSheet } from "../../components";
import { t } from "../../core/translator";

interface Props {
  /** Those that somebody's name begins with, in the order of the list. */
  readonly letters: readonly string[];
  readonly onPress: (letter: string) => void;
}

/** Beside a long list: leads to the first name with that letter. */
export const LetterIndex = ({ letters, onPress }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View role="group" aria-label={t("Go to a letter")} style={styles.column}>
      {letters.map((letter) => (
        <Touchable key={letter} onPress={() => onPress(letter)} style={styles.letter}>
          <Text variant="subtitle2" allowFontScaling={false} style={styles.text}>
            {letter}
          </Text>
        </Touchable>
      ))}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    column: { width: layoutMetrics.touchTarget, justifyContent: "center", paddingVertical: 4 },
    // All of them are on screen, so in a low window each has less.
    letter: {
      flexShrink: 1,
      height: layoutMetrics.touchTarget,
      alignItems: "center",
      justifyContent: "center",
    },
    text: { color: colors.primary, lineHeight: 20 },
  });
