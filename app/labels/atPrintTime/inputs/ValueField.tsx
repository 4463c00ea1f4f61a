/*
 * Shows a value that isn't typed in the row itself, with a blinking cursor while the row is
 * active. The caller gives the value as finished text, and the other props go on to InputField,
 * which makes a press activate the row.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, Text, typography, useDynamicStyleSheet } from "../../../components";
import { motion } from "../../../components/theme/motion";
import { InputField } from "./InputField";

interface Props {
  readonly label: string;
  readonly names?: string;
  readonly value: string;
  readonly isActive: boolean;
  readonly setActive: () => void;
}

/** The row of an input whose control is below the list. It shows the value with a cursor. */
export const ValueField = ({ value, ...row }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <InputField {...row}>
      <View style={styles.value}>
        <Text variant="h6" numberOfLines={4} style={[styles.text, row.isActive && styles.active]}>
          {value}
        </Text>
        {row.isActive && <View style={styles.cursor} />}
      </View>
    </InputField>
  );
};

/**
 * The cursor is as high as one line of text and sits at the bottom, so beside a longer value it
 * marks the last line. With step-end it is visible for 500 ms and hidden for 500 ms, without
 * fading between them.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    value: { flexGrow: 1, flexShrink: 1 },
    text: { textAlign: "right" },
    active: { color: colors.primary },
    // Placed beside the text, so that the text doesn't move.
    cursor: {
      position: "absolute",
      right: -4,
      bottom: 0,
      width: 2,
      height: typography.h6.lineHeight,
      borderRadius: 1,
      backgroundColor: colors.blue500,
      ...motion({
        animationKeyframes: { from: { opacity: 1 }, "50%": { opacity: 0 } },
        animationDuration: "1000ms",
        animationTimingFunction: "step-end",
        animationIterationCount: "infinite",
      }),
    },
  });
