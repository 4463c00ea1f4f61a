import { StyleSheet, View } from "react-native";
import { type AppTheme, Text, useAppTheme, useDynamicStyleSheet } from "../../../components";
import { HeardText } from "../../../components/Text";
import { t } from "../../../core/translator";
import { PinState } from "../../login/pin";
import { ModalSize, useModalSize } from "./LoginModal";
import type { EnteredPin } from "./usePinEntry";

const DOT = 20;
const LARGE_DOT = 24;

const TRY_AGAIN = { one: "Try again in %{count} minute", other: "Try again in %{count} minutes" };

interface Props extends EnteredPin {
  /** Shown after the right PIN, where the pad stays open. */
  readonly acceptedText?: string;
}

/** The line above the keys: a dot for each digit, and whether the PIN was right. */
export const PinEntry = ({ length, entered, pinState, lockDuration, acceptedText }: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const isLarge = useModalSize() === ModalSize.LARGE;
  const isLocked = lockDuration > 0;
  const isWrong = pinState === PinState.INCORRECT;
  const isRight = pinState === PinState.CORRECT;
  const getMessage = () => {
    if (isLocked) return t(TRY_AGAIN, { count: lockDuration });
    if (isWrong) return t("Incorrect pin");
    return (isRight && acceptedText) || t("Enter your pin");
  };
  const result = isWrong || isLocked ? colors.error : isRight ? colors.green700 : undefined;
  const color = isLocked ? colors.text : (result ?? colors.text);
  return (
    <View style={[styles.entry, isLarge && styles.largeEntry]}>
      <View aria-live="polite" style={styles.dots}>
        {/* A text for screen readers, which don't read out that a dot was filled. */}
        <HeardText>{t("%{entered} of %{length} digits", { entered, length })}</HeardText>
        {Array.from({ length }, (_, index) => (
          <View
            key={index}
            style={[
              styles.dot,
              isLarge && styles.largeDot,
              index < entered && { borderColor: color, borderWidth: (isLarge ? LARGE_DOT : DOT) / 2 },
            ]}
          />
        ))}
      </View>
      <Text role="status" variant="subtitle2" style={{ color: result ?? colors.textMuted }}>
        {getMessage()}
      </Text>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    entry: { alignItems: "center", gap: 12, paddingTop: 4, paddingBottom: 12 },
    largeEntry: { gap: 16, paddingBottom: 16 },
    dots: { flexDirection: "row", gap: 16 },
    dot: { width: DOT, height: DOT, borderRadius: DOT / 2, borderWidth: 2, borderColor: colors.border },
    largeDot: { width: LARGE_DOT, height: LARGE_DOT, borderRadius: LARGE_DOT / 2 },
  });
