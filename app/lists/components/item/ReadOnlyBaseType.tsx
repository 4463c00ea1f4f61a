import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { graphql, useFragment } from "react-relay";
import { Heading, Text } from "../../../components";
import {
  type AppTheme,
  getForegroundColor,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../../components/theme";
import { getLocalizedText } from "../texts";
import { itemResultFragment, type ItemResultKey } from "./itemResultRecord";

graphql`
  fragment ReadOnlyBaseType_itemResult on ItemResult {
    isDisplayed
    itemTemplate {
      type
      text
      localizedTexts(languageCodes: $languageCodes) {
        localizedText
      }
      backgroundColor
    }
  }
`;

/** What a list says between its items: a heading that begins a part of it, or a paragraph to read. */
export const ReadOnlyBaseType = memo(({ itemResult }: { readonly itemResult: ItemResultKey }) => {
  const { isDisplayed, itemTemplate } = useFragment(itemResultFragment, itemResult);
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  if (isDisplayed === false || !itemTemplate) return null;
  const text = getLocalizedText(itemTemplate.text, itemTemplate.localizedTexts);
  const backgroundColor = toColor(itemTemplate.backgroundColor);
  const colored = backgroundColor && { backgroundColor };
  const color = backgroundColor ? getForegroundColor(backgroundColor) : colors.text;
  return itemTemplate.type === "SUBTITLE" ? (
    <View style={[styles.subtitle, colored]}>
      <Heading level={2} variant="subtitle1" style={[styles.centred, { color }]}>
        {text}
      </Heading>
    </View>
  ) : (
    <View style={[styles.text, colored]}>
      <Text style={{ color }}>{text}</Text>
    </View>
  );
});

/** Templates have hex digits without "#", some with two for alpha. */
const toColor = (digits: string | null | undefined): string | null =>
  digits && /^#?[\da-f]{6}([\da-f]{2})?$/i.test(digits) ? `#${digits.replace("#", "")}` : null;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    subtitle: {
      minHeight: 48,
      justifyContent: "center",
      paddingHorizontal: 16,
      paddingVertical: 12,
      borderBottomWidth: 1,
      borderBottomColor: colors.gray200,
      backgroundColor: colors.background,
    },
    centred: { textAlign: "center" },
    text: {
      paddingHorizontal: 32,
      paddingVertical: 16,
      borderBottomWidth: 1,
      borderBottomColor: colors.gray200,
      backgroundColor: colors.surface,
    },
  });
