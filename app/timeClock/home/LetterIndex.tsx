import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, layoutMetrics, Text, Touchable, useDynamicStyleSheet } from "../../components";
import { t } from "../../core/translator";

interface Props {
  /** First letters of the names, in the order of the list. */
  readonly letters: readonly string[];
  readonly onPress: (letter: string) => void;
}

/**
 * Letters beside a long list, which lead to the first name with that letter. If there is no room for all, each stands
 * for the letters after it too.
 */
export const LetterIndex = ({ letters, onPress }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const [room, setRoom] = useState(letters.length);
  const step = Math.ceil(letters.length / room);
  return (
    <View
      role="group"
      aria-label={t("Go to a letter")}
      onLayout={({ nativeEvent: { layout } }) =>
        setRoom(Math.max(1, Math.floor(layout.height / layoutMetrics.touchTarget)))
      }
      style={styles.column}
    >
      {letters
        .filter((_, at) => at % step === 0)
        .map((letter) => (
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
    column: { width: layoutMetrics.touchTarget, justifyContent: "center", overflow: "hidden" },
    letter: {
      height: layoutMetrics.touchTarget,
      alignItems: "center",
      justifyContent: "center",
    },
    text: { color: colors.primary, lineHeight: 20 },
  });
