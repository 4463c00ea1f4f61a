/*
 * Draws the calculator's pad and display and turns presses and typed keys into calls of press,
 * which holds all the arithmetic. The component keeps a single state, the calculation, and shows
 * its text. Touches and the keyboard both end in pressKey, so they can be mixed within one number.
 * The focus goes to the View around the pad after the first render, because key events reach its
 * handler only from itself or from what is inside it.
 */
import { useEffect, useRef, useState } from "react";
import { ScrollView, StyleSheet, View, type ViewInstance } from "react-native";
import { useAtSignOut } from "../../../auth/components/useAtSignOut";
import { type AppTheme, Text, Touchable, typography, useDynamicStyleSheet } from "../../../components";
import { takeFocus, TAKES_FOCUS_OF_KEYS } from "../../../components/focus";
import { Page } from "../../../components/Page";
import { withOurDigits } from "../../../core/numbers/numberText";
import { t } from "../../../core/translator";
import { TOOLS_ROOT } from "../../../router/paths";
import { initialCalculation, type Key, OPERATORS, press } from "./calculator";

/**
 * Both the layout and the list of keys that a keyboard may type. Minus here is "−", not the hyphen
 * of a keyboard, so the hyphen needs its entry in TYPED.
 */
const ROWS: readonly (readonly Key[])[] = [
  ["C", "±", "%", "÷"],
  ["7", "8", "9", "×"],
  ["4", "5", "6", "−"],
  ["1", "2", "3", "+"],
  ["⌫", "0", ".", "="],
];

/**
 * A function, so that the names are translated in each render and not once when the module loads.
 * Digits have no entry and are read out as they are.
 */
const getNames = (): Readonly<Partial<Record<Key, string>>> => ({
  C: t("Clear"),
  "±": t("Plus or minus"),
  "%": t("Percent"),
  "÷": t("Divide"),
  "×": t("Multiply"),
  "−": t("Subtract"),
  "+": t("Add"),
  "⌫": t("Delete"),
  ".": t("Decimal point"),
  "=": t("Equals"),
});

/** Keys of a keyboard whose names differ from those on the screen. */
const TYPED: Readonly<Record<string, Key | undefined>> = {
  "/": "÷",
  "*": "×",
  "-": "−",
  ",": ".",
  Backspace: "⌫",
  Delete: "C",
  Enter: "=",
};
const ALL_KEYS = ROWS.flat();
/**
 * TYPED goes first, then the pad itself: "*" gives "×", "7" gives "7", and "F5" gives undefined,
 * which the handler ignores.
 */
const findTypedKey = (typed: string): Key | undefined =>
  TYPED[typed] ?? ALL_KEYS.find((key) => key === typed);

/** Takes the focus when it opens, so that a keyboard works at once. */
export const CalculatorTool = () => {
  const styles = useDynamicStyleSheet(sheet);
  const names = getNames();
  const [state, setState] = useState(initialCalculation);
  // Puts the display back to 0, so that a calculation doesn't stay for whoever signs in next.
  useAtSignOut(() => setState(initialCalculation));
  const pad = useRef<ViewInstance>(null);
  useEffect(() => takeFocus(pad.current), []);
  // Works from the latest state, not from that of the last render, so two quick presses of 1 and 2
  // give 12 and neither is lost.
  const pressKey = (key: Key) => setState((before) => press(before, key));
  return (
    <Page title={t("Calculator")} parent={TOOLS_ROOT} scrolls={false}>
      <ScrollView contentContainerStyle={styles.fill}>
        <View
          ref={pad}
          {...TAKES_FOCUS_OF_KEYS}
          onKeyDown={({ nativeEvent, target, currentTarget }) => {
            // A key press on a button bubbles up to this View, so target is then the button and
            // currentTarget the View. Without that check, Enter on a focused 4 after 2 + 3 would
            // both finish the sum and type the 4.
            const key = findTypedKey(withOurDigits(nativeEvent.key));
            // Enter presses the focused button, if there is one. Otherwise it means "=".
            if (key && (nativeEvent.key !== "Enter" || target === currentTarget)) pressKey(key);
          }}
          style={styles.page}
        >
          <Text role="status" style={styles.shown}>
            {state.shown}
          </Text>
          {ROWS.map((row) => (
            <View key={row.join("")} style={styles.row}>
              {row.map((key) => (
                <Touchable
                  key={key}
                  aria-label={names[key] ?? key}
                  onPress={() => pressKey(key)}
                  style={[styles.key, isOperation(key) && styles.operation]}
                >
                  <Text variant="h4" style={isOperation(key) && styles.operationText}>
                    {key}
                  </Text>
                </Touchable>
              ))}
            </View>
          ))}
        </View>
      </ScrollView>
    </Page>
  );
};

/**
 * Decides the color alone: "%", "±", "C" and "⌫" look like digits. It uses some because includes
 * on OPERATORS would not accept the wider type Key.
 */
const isOperation = (key: Key): boolean => key === "=" || OPERATORS.some((operator) => operator === key);

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    fill: { flexGrow: 1 },
    page: {
      flexGrow: 1,
      width: "100%",
      maxWidth: 480,
      alignSelf: "center",
      justifyContent: "flex-end",
      gap: 8,
      padding: 16,
    },
    shown: { ...typography.h3, textAlign: "right", paddingVertical: 16 },
    row: { flex: 1, maxHeight: 88, minHeight: 48, flexDirection: "row", gap: 8 },
    key: {
      flex: 1,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 12,
      backgroundColor: colors.surface,
    },
    operation: { backgroundColor: colors.blue50 },
    operationText: { color: colors.blue700 },
  });
