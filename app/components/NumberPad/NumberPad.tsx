import { useEffect, useRef, useState } from "react";
import { Pressable, StyleSheet, View, type ViewInstance, type ViewStyle } from "react-native";
import { isCount, withOurDigits } from "../../core/numbers/numberText";
import { t } from "../../core/translator";
import { TYPED_FAST } from "../../platform/taps";
import { takeFocus, TAKES_FOCUS_OF_KEYS } from "../focus";
import { Icon, type IconName } from "../icon/Icon";
import { Text } from "../Text";
import { lightTheme, useAppTheme } from "../theme";
import { motion } from "../theme/motion";
import { useKeptOpen } from "../useUnsaved";
import { type Validator, addInput, clearInput, deleteInput } from "./input";

interface Props {
  readonly primaryActionButtonText: string;
  readonly onPrimaryActionButtonPress: (value: number) => void;
  /** The same keys type the next number, so that none is lost under a fast finger. Otherwise the input stays. */
  readonly leadsOn?: boolean;
  /** Decides whether a digit is taken. */
  readonly validator?: Validator;
  /** Keys of a keyboard work at once. For a pad that somebody has opened. */
  readonly takesFocus?: boolean;
}

/** Enters a whole number without the system's keyboard. */
export const NumberPad = ({
  primaryActionButtonText,
  onPrimaryActionButtonPress,
  leadsOn = false,
  validator,
  takesFocus = false,
}: Props) => {
  const theme = useAppTheme();
  const pad = useRef<ViewInstance>(null);
  useEffect(() => {
    if (takesFocus) takeFocus(pad.current);
  }, [takesFocus]);
  const [input, setInput] = useState("");
  useKeptOpen(input !== "");
  const [width, setWidth] = useState(0);
  const canSubmit = input !== "" && isCount(input);
  const submit = () => {
    if (leadsOn) setInput("");
    onPrimaryActionButtonPress(Number(input));
  };
  const add = addInput(setInput, validator);
  const remove = deleteInput(setInput);
  const radius = width > 712 ? 10 : 0;
  return (
    <View
      ref={pad}
      {...TAKES_FOCUS_OF_KEYS}
      {...TYPED_FAST}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onKeyDown={(event) => {
        const key = withOurDigits(event.nativeEvent.key);
        if (/^\d$/.test(key)) add(Number(key));
        // Kept, since without them "1.5" would be 15, and "3-4" 34.
        else if (/^[.,/-]$/.test(key)) setInput((previous) => previous + key);
        else if (key === "Backspace") remove();
        // Where the Tab key has led to a key of the pad, that is pressed.
        else if (key === "Enter" && event.target === event.currentTarget && canSubmit) {
          // Otherwise Enter also presses what gets the focus back from the pad.
          event.preventDefault();
          submit();
        }
      }}
      style={styles.pad}
    >
      <View style={styles.display}>
        <Text role="status" variant="h4">
          {input}
        </Text>
      </View>
      <Text role="alert" variant="subtitle1" style={[styles.fault, { color: theme.colors.error }]}>
        {!isCount(input) && t("Whole numbers only")}
      </Text>
      <KeyPad radius={radius} onDigit={add} onClear={clearInput(setInput)} onDelete={remove} />
      <PrimaryActionButton
        text={primaryActionButtonText}
        disabled={!canSubmit}
        radius={radius}
        onPress={submit}
      />
    </View>
  );
};

interface KeyPadProps {
  readonly radius: number;
  readonly onDigit: (digit: number) => void;
  readonly onClear: () => void;
  readonly onDelete: () => void;
}

const KeyPad = ({ radius, onDigit, onClear, onDelete }: KeyPadProps) => {
  const corners: Readonly<Record<number, ViewStyle>> = {
    1: { borderTopLeftRadius: radius },
    3: { borderTopRightRadius: radius },
  };
  return (
    <View style={styles.keys}>
      {[1, 2, 3, 4, 5, 6, 7, 8, 9].map((digit) => (
        <InputButton key={digit} value={digit} style={corners[digit]} onPress={onDigit} />
      ))}
      <ActionKey icon="close-circle-outline" text={t("Clear")} onPress={onClear} />
      <InputButton value={0} onPress={onDigit} />
      <ActionKey icon="backspace-outline" text={t("Delete")} onPress={onDelete} />
    </View>
  );
};

interface InputButtonProps {
  readonly value: number;
  readonly onPress: (value: number) => void;
  readonly style?: ViewStyle;
}

const InputButton = ({ value, onPress, style }: InputButtonProps) => (
  <Pressable
    role="button"
    aria-label={String(value)}
    onPress={() => onPress(value)}
    style={({ pressed }) => [styles.key, style, pressed && styles.highlight]}
  >
    {({ pressed }) => (
      <Text variant="h4" style={[styles.digit, pressed && styles.highlightText]}>
        {value}
      </Text>
    )}
  </Pressable>
);

interface ActionKeyProps {
  readonly icon: IconName;
  readonly text: string;
  readonly onPress: () => void;
}

const ActionKey = ({ icon, text, onPress }: ActionKeyProps) => (
  <Pressable
    role="button"
    aria-label={text}
    onPress={onPress}
    style={({ pressed }) => [styles.key, styles.actionKey, pressed && styles.highlight]}
  >
    {({ pressed }) => (
      <>
        <Icon name={icon} size={32} color={pressed ? HIGHLIGHT_TEXT : colors.black4} />
        <Text variant="body2" style={[styles.caption, pressed && styles.highlightText]}>
          {text}
        </Text>
      </>
    )}
  </Pressable>
);

interface PrimaryProps {
  readonly text: string;
  readonly disabled: boolean;
  readonly radius: number;
  readonly onPress: () => void;
}

const PrimaryActionButton = ({ text, disabled, radius, onPress }: PrimaryProps) => (
  <Pressable
    role="button"
    disabled={disabled}
    onPress={onPress}
    style={[
      styles.primary,
      { borderBottomLeftRadius: radius, borderBottomRightRadius: radius },
      disabled && { backgroundColor: colors.gray500 },
    ]}
  >
    <Text variant="h4" numberOfLines={1} style={{ color: colors.white1 }}>
      {text}
    </Text>
  </Pressable>
);

// The keys look the same in both themes.
const { colors } = lightTheme;
const HIGHLIGHT_TEXT = "rgb(22,120,194)";
const MAX_WIDTH = 512;
const KEY_HEIGHT = 72;

const styles = StyleSheet.create({
  pad: { width: "100%", alignItems: "center", outlineWidth: 0 },
  display: { height: 48, marginTop: 36, alignItems: "center", justifyContent: "center" },
  fault: { height: 36 },
  keys: { width: "100%", maxWidth: MAX_WIDTH, flexDirection: "row", flexWrap: "wrap" },
  key: {
    width: `${100 / 3}%`,
    height: KEY_HEIGHT,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.gray200,
    backgroundColor: "rgb(255, 255, 255)",
    ...motion({ transitionProperty: "background-color", transitionDuration: "100ms" }),
  },
  actionKey: { backgroundColor: "rgb(249,249,249)" },
  digit: { color: colors.black4 },
  caption: { color: colors.black4 },
  highlight: { backgroundColor: "rgb(225,245,255)", ...motion({ transitionDuration: "10ms" }) },
  highlightText: { color: HIGHLIGHT_TEXT },
  primary: {
    width: "100%",
    maxWidth: MAX_WIDTH,
    height: KEY_HEIGHT,
    alignItems: "center",
    justifyContent: "center",
    backgroundColor: colors.blue500,
  },
});
