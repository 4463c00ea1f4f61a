import { StyleSheet, View } from "react-native";
import { Heading, Text } from "../../../components";
import {
  type AppTheme,
  formatColor,
  getForegroundColor,
  useDynamicStyleSheet,
} from "../../../components/theme";
import type { DisplayOnlyProps } from "./TextType";

/** A heading that begins a part of a list. */
export const SubtitleType = ({ text, altText, backgroundColor, header }: DisplayOnlyProps) => {
  const styles = useDynamicStyleSheet(sheet);
  const background = formatColor(backgroundColor);
  const color = background && { color: getForegroundColor(background) };
  return (
    <View style={[styles.row, background !== undefined && { backgroundColor: background }]}>
      {header}
      <View style={styles.texts}>
        <Heading level={2} variant="subtitle1" style={[styles.text, color]}>
          {text}
        </Heading>
        {altText?.trim() && <Text style={[styles.text, color, styles.alternative]}>{altText}</Text>}
      </View>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      minHeight: 48,
      justifyContent: "center",
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: colors.divider,
      backgroundColor: colors.background,
    },
    texts: { paddingHorizontal: 16, paddingVertical: 12 },
    text: { textAlign: "center" },
    alternative: { opacity: 0.65 },
  });
