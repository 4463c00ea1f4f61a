/*
 * Lays out a titled block whose title also names the group for screen readers. Text and chips are
 * optional, and without children no empty row takes up space.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Heading, Text, useAppTheme } from "../../../components";

interface Props {
  readonly title: string;
  readonly text?: string;
  /** Chips with actions. */
  readonly children?: ReactNode;
}

/** One property of a printer, with its actions. */
export const DetailGroup = ({ title, text, children }: Props) => {
  const { colors } = useAppTheme();
  return (
    <View role="group" aria-label={title} style={styles.group}>
      <Heading level={2} variant="subtitle1" style={styles.text}>
        {title}
      </Heading>
      {text !== undefined && <Text style={[styles.text, { color: colors.textMuted }]}>{text}</Text>}
      {children && <View style={styles.chips}>{children}</View>}
    </View>
  );
};

/**
 * The group fills narrow screens but stops at 400, and chips that don't fit beside each other wrap
 * onto further lines.
 */
const styles = StyleSheet.create({
  group: { width: "100%", maxWidth: 400, alignItems: "center", gap: 4 },
  text: { textAlign: "center" },
  chips: { flexDirection: "row", flexWrap: "wrap", justifyContent: "center" },
});
