import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { t } from "../../../core/translator";
import { Text } from "../../../components";
import {
  type AppTheme,
  formatColor,
  getForegroundColor,
  useDynamicStyleSheet,
} from "../../../components/theme";

export interface DisplayOnlyProps {
  readonly text: string;
  /** The same in a second language. */
  readonly altText?: string;
  /** Hex digits without "#", as templates have them. */
  readonly backgroundColor?: string | null;
  readonly header?: ReactNode;
}

/** A paragraph to read between the items of a list. */
export const TextType = ({ text, altText, backgroundColor, header }: DisplayOnlyProps) => {
  const styles = useDynamicStyleSheet(sheet);
  const background = formatColor(backgroundColor);
  const color = background && { color: getForegroundColor(background) };
  return (
    <View
      aria-label={t("TEXT List Type Container")}
      style={[styles.row, background !== undefined && { backgroundColor: background }]}
    >
      {header}
      <View style={styles.texts}>
        <Text style={color}>{text}</Text>
        {altText?.trim() && <Text style={[color, styles.alternative]}>{altText}</Text>}
      </View>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: colors.divider,
      backgroundColor: colors.surface,
    },
    texts: { gap: 4, paddingLeft: 32, paddingRight: 16, paddingVertical: 16 },
    alternative: { opacity: 0.65 },
  });
