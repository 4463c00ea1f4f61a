/*
 * Draws the parts of a list that are only read: a paragraph and a centred heading. Both take the
 * same props and pass the template's colour through useColors, whose result is laid over the
 * theme's styles. The second-language text follows the main one, in the same colour but fainter,
 * and is left out when it is blank.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, Heading, Text, useDynamicStyleSheet } from "../../../components";
import { formatColor, getForegroundColor } from "../../../components/theme";
import { t } from "../../../core/translator";

interface DisplayOnlyProps {
  readonly text: string;
  /** The text in the reader's second language. */
  readonly altText?: string;
  /** Hex digits without "#", as templates have them. */
  readonly backgroundColor?: string | null;
  /**
   * Drawn above the texts but inside the coloured row, so it stands on the same background.
   */
  readonly header?: ReactNode;
}

/**
 * The text colour is derived from the background, so a template needs to name only one colour.
 * When formatColor gives undefined both entries are false, which React Native skips in a style
 * array, and the theme's colours stay.
 */
const useColors = (backgroundColor: string | null | undefined) => {
  const background = formatColor(backgroundColor);
  return {
    row: background !== undefined && { backgroundColor: background },
    text: background !== undefined && { color: getForegroundColor(background) },
  };
};

/** A paragraph to read between the items of a list. */
export const TextType = ({ text, altText, backgroundColor, header }: DisplayOnlyProps) => {
  const styles = useDynamicStyleSheet(sheet);
  // colors.row must come last in the style array below, or the theme's surface colour would cover
  // the template's.
  const colors = useColors(backgroundColor);
  return (
    <View aria-label={t("TEXT List Type Container")} style={[styles.row, styles.paragraph, colors.row]}>
      {header}
      <View style={styles.paragraphTexts}>
        <Text style={colors.text}>{text}</Text>
        {altText?.trim() && <Text style={[colors.text, styles.alternative]}>{altText}</Text>}
      </View>
    </View>
  );
};

/** A heading that begins a part of a list. */
export const SubtitleType = ({ text, altText, backgroundColor, header }: DisplayOnlyProps) => {
  const styles = useDynamicStyleSheet(sheet);
  const colors = useColors(backgroundColor);
  return (
    <View style={[styles.row, styles.heading, colors.row]}>
      {header}
      <View style={styles.headingTexts}>
        <Heading level={2} variant="subtitle1" style={[styles.centred, colors.text]}>
          {text}
        </Heading>
        {altText?.trim() && <Text style={[styles.centred, colors.text, styles.alternative]}>{altText}</Text>}
      </View>
    </View>
  );
};

/**
 * These backgrounds are the defaults for rows without a colour of their own. The heading's
 * minHeight lets a long title grow the row instead of being cut.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.divider },
    paragraph: { backgroundColor: colors.surface },
    paragraphTexts: { gap: 4, paddingLeft: 32, paddingRight: 16, paddingVertical: 16 },
    heading: { minHeight: 48, justifyContent: "center", backgroundColor: colors.background },
    headingTexts: { paddingHorizontal: 16, paddingVertical: 12 },
    centred: { textAlign: "center" },
    alternative: { opacity: 0.65 },
  });
